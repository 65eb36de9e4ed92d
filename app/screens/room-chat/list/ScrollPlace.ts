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
  /** The rows and their edges, as distances from the top of the content. */
  private known: (Edges & { row: Element })[] = []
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

  /**
   * Remembers where the rows are. Call it only when they are in their place: `restore` moves them
   * back there after a change.
   */
  measure(): void {
    const top = this.screen.getBoundingClientRect().top - this.screen.scrollTop
    this.known = Array.from(this.content.children, (row) => {
      const box = row.getBoundingClientRect()
      return { row, top: box.top - top, bottom: box.bottom - top }
    })
  }

  /** The edges of the rows, as of the last measurement. */
  get edges(): Edges[] {
    const { scrollTop } = this.screen
    return this.known.map(({ top, bottom }) => ({
      top: top - scrollTop,
      bottom: bottom - scrollTop,
    }))
  }

  /** Moves the rows back to where they were before a change. The one in the middle counts. */
  restore(hasOlder: boolean): void {
    const { scrollTop, clientHeight } = this.screen
    const fromMiddle = ({ top, bottom }: Edges) =>
      Math.abs(top + bottom - 2 * scrollTop - clientHeight)
    const [kept] = this.known
      .filter(({ row }) => row.isConnected)
      .sort((one, other) => fromMiddle(one) - fromMiddle(other))
    if (kept) this.move(kept.top - this.topOf(kept.row) - scrollTop)
    this.limitSpace(hasOlder)
  }

  /** Moves a row to the middle of the screen. A row that is higher than the screen starts at its top. */
  centre(index: number, hasOlder: boolean): void {
    this.move(-this.distanceFromMiddle(index))
    this.limitSpace(hasOlder)
  }

  /** Scrolls until a row is in the middle of the screen. */
  scrollTo(index: number, behavior: "smooth" | "instant"): void {
    this.screen.scrollBy({ top: this.distanceFromMiddle(index), behavior })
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
