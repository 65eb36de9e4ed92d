/**
 * The scroll position of a list that renders only the rows around its screen. Empty space above the
 * rows stands for the older messages. It shrinks or grows when rows above the screen change, so the
 * visible rows stay in place without a change of `scrollTop`, which could stop the user's scrolling.
 */
export class ScrollPlace {
  private screen!: HTMLElement
  private content!: HTMLElement
  /** The height of the space above the rows. */
  private space = 0
  /** The rows and their distances from the top of the page, the one in the middle first. */
  private known: { row: Element; top: number }[] = []
  private lastTop = 0

  /** @param content the element whose children are the rows; `screen` scrolls it */
  attach(screen: HTMLElement, content: HTMLElement): void {
    this.screen = screen
    this.content = content
  }

  get height(): number {
    return this.screen.clientHeight
  }

  get distanceFromEnd(): number {
    const { scrollHeight, scrollTop, clientHeight } = this.screen
    return scrollHeight - scrollTop - clientHeight
  }

  /** Returns by how many points the user has scrolled since the last call. */
  takeScroll(): number {
    const { scrollTop } = this.screen
    const by = scrollTop - this.lastTop
    this.lastTop = scrollTop
    return by
  }

  /** Returns the edges of the rows, and remembers where they are for `restore`. */
  measure(): Edges[] {
    const { top } = this.screen.getBoundingClientRect()
    const { scrollTop, clientHeight } = this.screen
    const rows = Array.from(this.content.children, (row) => {
      const box = row.getBoundingClientRect()
      return { row, top: box.top - top, bottom: box.bottom - top }
    })
    const fromMiddle = ({ top, bottom }: Edges) => Math.abs(top + bottom - clientHeight)
    this.known = rows
      .toSorted((one, other) => fromMiddle(one) - fromMiddle(other))
      .map(({ row, top }) => ({ row, top: top + scrollTop }))
    return rows
  }

  /** Moves the rows back to where they were before a change. */
  restore(hasOlder: boolean): void {
    const kept = this.known.find(({ row }) => row.isConnected)
    if (kept) this.move(kept.top - this.topOf(kept.row) - this.screen.scrollTop)
    this.limitSpace(hasOlder)
  }

  /** Moves a row to the middle of the screen. A row that is higher than the screen starts at its top. */
  centre(index: number, hasOlder: boolean): void {
    this.move(-this.distanceFromMiddle(index))
    this.limitSpace(hasOlder)
  }

  /** Scrolls smoothly to a row. */
  glideTo(index: number): void {
    this.screen.scrollBy({ top: this.distanceFromMiddle(index), behavior: "smooth" })
  }

  /** @param offset the distance from the end of the list */
  scrollToOffset(offset: number, isSmooth: boolean): void {
    const top = this.distanceFromEnd - offset
    this.screen.scrollBy({ top, behavior: isSmooth ? "smooth" : "instant" })
  }

  showEnd(hasOlder: boolean): void {
    this.limitSpace(hasOlder)
    this.screen.scrollTop = this.screen.scrollHeight
    this.lastTop = this.screen.scrollTop
  }

  private distanceFromMiddle(index: number): number {
    const row = this.content.children[index]
    if (!row) return 0
    return this.topOf(row) - Math.max(0, (this.height - row.clientHeight) / 2)
  }

  private topOf(row: Element): number {
    return row.getBoundingClientRect().top - this.screen.getBoundingClientRect().top
  }

  private move(by: number): void {
    if (!by) return
    this.space += by
    this.content.style.paddingTop = `${Math.max(0, this.space)}px`
  }

  /** There must be space for older messages, and none above the oldest one. */
  private limitSpace(hasOlder: boolean): void {
    const isEnough = hasOlder ? this.space > SPACE / 4 : this.space === 0
    if (!isEnough) {
      const by = (hasOlder ? SPACE : 0) - this.space
      this.move(by)
      this.screen.scrollTop += by
    }
    this.lastTop = this.screen.scrollTop
  }
}

/** The distances of a row's top and bottom from the top of the screen. */
export type Edges = { top: number; bottom: number }

/** The height of the space that stands for messages that aren't rendered. */
export const SPACE = 100_000
