/**
 * Assigns an element to each visible row. The element of a row that has left the list's screen is
 * reused for the next row, which takes much less time than creating one.
 */
export class RowElements {
  #elements = new Map<string, number>()
  #touched = new Set<number>()
  #next = 0
  /** The places of the elements on the page. Newer elements follow them. */
  #places = new Map<number, number>()

  /** Returns the numbers of the rows' elements. */
  assign(keys: readonly string[]): number[] {
    const shown = new Set(keys)
    const free: number[] = []
    for (const [key, element] of this.#elements) {
      if (shown.has(key)) continue
      this.#elements.delete(key)
      if (!this.#touched.delete(element)) free.push(element)
    }
    return keys.map((key) => {
      const element = this.#elements.get(key) ?? free.pop() ?? this.#next++
      this.#elements.set(key, element)
      return element
    })
  }

  /** Compares the places of two elements on the page. */
  compare = (one: number, other: number): number => this.#placeOf(one) - this.#placeOf(other)

  /** Puts the elements into the order of their rows. */
  sort(keys: readonly string[]): void {
    this.#places = new Map(keys.map((key, place) => [this.#elements.get(key)!, place]))
  }

  #placeOf(element: number): number {
    return this.#places.get(element) ?? this.#places.size + element
  }

  /** The row may be pressed, open or focused now, so its element isn't reused for another one. */
  touch(element: number): void {
    this.#touched.add(element)
  }
}
