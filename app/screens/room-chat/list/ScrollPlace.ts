import { findRow } from "./section"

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
  private lastHeight = 0

  /** @param content the element whose children are the rows; `screen` scrolls it */
  attach(screen: HTMLElement, content: HTMLElement): void {
    this.screen = screen
    this.content = content
  }

  get height(): number {
    return this.screen.clientHeight
  }

  /** Whether the list has become lower since the last measurement. */
  get isLower(): boolean {
    return this.height < this.lastHeight
  }

  get distanceFromEnd(): number {
    return this.farthestTop - this.screen.scrollTop
  }

  /**
   * Whether rows have become lower or fewer, so that the list can't be scrolled as far as it was.
   * Then the browser has scrolled it up.
   */
  get isCutOff(): boolean {
    return this.lastTop >= this.farthestTop + 1
  }

  /** Returns by how many points the user has scrolled since the last call. */
  takeScroll(): number {
    const by = this.scrolled
    this.lastTop = this.screen.scrollTop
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
    this.lastHeight = this.height
  }

  /** The edges of the rows, as of the last measurement. */
  get edges(): Edges[] {
    const { scrollTop } = this.screen
    return this.known.map(({ top, bottom }) => ({
      top: top - scrollTop,
      bottom: bottom - scrollTop,
    }))
  }

  /**
   * Keeps the rows where the user sees them, although some have changed. The one in the middle
   * counts.
   */
  restore(hasOlder: boolean): void {
    const { scrolled } = this
    const top = this.lastTop + scrolled
    const rows = this.known.filter(({ row }) => row.isConnected)
    const kept = rows[findRow(rows, top + this.height / 2)]
    if (kept) this.put(kept.row, kept.top - top, hasOlder)
    else this.limitSpace(hasOlder)
    // `takeScroll` still has to report by how much the user has scrolled.
    this.lastTop = this.screen.scrollTop - scrolled
  }

  /** Moves a row to the middle of the screen. A row that is higher than the screen starts at its top. */
  centre(index: number, hasOlder: boolean): void {
    const row = this.content.children[index]
    if (row) this.put(row, this.middleFor(row), hasOlder)
    this.lastTop = this.screen.scrollTop
  }

  showEnd(hasOlder: boolean): void {
    this.limitSpace(hasOlder)
    this.screen.scrollTop = this.screen.scrollHeight
    this.lastTop = this.screen.scrollTop
  }

  scrollToEnd(behavior: "smooth" | "instant"): void {
    this.screen.scrollBy({ top: this.distanceFromEnd, behavior })
  }

  /** Scrolls until a row is in the middle of the screen. */
  scrollTo(index: number, behavior: "smooth" | "instant"): void {
    const row = this.content.children[index]
    if (!row) return
    const top = row.getBoundingClientRect().top - this.screen.getBoundingClientRect().top
    this.screen.scrollBy({ top: top - this.middleFor(row), behavior })
  }

  /** Ends a smooth scroll. */
  stopScroll(): void {
    this.screen.scrollBy({ top: 0, behavior: "instant" })
  }

  private get farthestTop(): number {
    return this.screen.scrollHeight - this.height
  }

  /** By how many points the user has scrolled since `lastTop`. */
  private get scrolled(): number {
    return this.screen.scrollTop - (this.isCutOff ? this.farthestTop : this.lastTop)
  }

  private middleFor(row: Element): number {
    return Math.max(0, (this.height - row.clientHeight) / 2)
  }

  /** @param distance from the top of the screen to the row */
  private put(row: Element, distance: number, hasOlder: boolean): void {
    const top = row.getBoundingClientRect().top - this.content.getBoundingClientRect().top
    const rowsAbove = top - this.space
    this.setSpace(this.screen.scrollTop + distance - rowsAbove)
    if (this.limitSpace(hasOlder)) this.screen.scrollTop = this.space + rowsAbove - distance
  }

  /**
   * There must be space for older messages, and none above the oldest one. Returns whether that has
   * changed the space.
   */
  private limitSpace(hasOlder: boolean): boolean {
    const isRight = hasOlder ? this.space > SPACE / 4 : Math.abs(this.space) < 0.1
    if (!isRight) this.setSpace(hasOlder ? SPACE : 0)
    return !isRight
  }

  private setSpace(space: number): void {
    if (space === this.space) return
    this.space = space
    this.content.style.paddingTop = `${Math.max(0, space)}px`
  }
}

/** The distances of a row's top and bottom from the top of the screen. */
export type Edges = { top: number; bottom: number }

/** The height of the space that stands for messages that aren't rendered. */
export const SPACE = 100_000
