/*
 * Checks that copied methods and accessors work on the target's own fields, and what is left out.
 */
import { expect, test } from "vitest"
import { applyMixins } from "./applyMixins"

class Api {
  rooms = ["general"]
}
class Rooms {
  /**
   * `declare` creates no field; at run time `this.rooms` is the one that `Api` sets.
   */
  declare rooms: string[]
  constructor() {
    // Shows that neither copying nor `new Api()` runs a group's constructor.
    throw new Error("never runs")
  }
  getRooms() {
    return this.rooms
  }
  name() {
    return "rooms"
  }
  static create() {}
}
class Topics {
  declare rooms: string[]
  /**
   * The getter has to be copied as a descriptor; reading it from the prototype would fail, as
   * `rooms` is undefined there.
   */
  get count() {
    return this.rooms.length
  }
  name() {
    return "topics"
  }
}

test("the groups' methods use the target's members, and the last of two equal names wins", () => {
  applyMixins(Api, [Rooms, Topics])
  const api = new Api() as Api & Rooms & Topics
  expect(api.getRooms()).toEqual(["general"])
  expect(api.count).toBe(1)
  expect(api.name()).toBe("topics")
  expect(api.constructor).toBe(Api)
  expect(Api).not.toHaveProperty("create")
})
