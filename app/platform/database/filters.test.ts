/*
 * Runs filter texts against one small database and compares the ids of the people they find. The
 * data is written once, before the tests, and they only read it, so they don't depend on their
 * order. Valid filters are listed with their expected ids, invalid ones must throw, and two
 * further tests cover quoting and very long filters.
 */
import { describe, expect, test } from "vitest"
import { Database } from "./database"
import { quote } from "./filterSyntax"
import { boolean, date, double, integer, link, links, text, textList } from "./properties"
import { recordClass } from "./recordClass"

class Contact extends recordClass("Contact", "id", {
  id: text(),
  name: text({ optional: true }),
}) {}

class Invite extends recordClass("Invite", "id", {
  id: text(),
  state: text(),
}) {}

/**
 * Some columns are indexed and others are not, so the filters cover both ways of finding
 * candidates: through an index and by going through all records.
 */
class Person extends recordClass("Person", "id", {
  id: text(),
  name: text({ optional: true, indexed: true }),
  type: text({ default: "USER", indexed: true }),
  age: integer({ optional: true, indexed: true }),
  score: double({ default: 0 }),
  isMuted: boolean({ optional: true }),
  seen: date({ optional: true }),
  contact: link<Contact>("Contact"),
  invites: links<Invite>("Invite"),
  tags: textList(),
}) {}

const noon = new Date("2024-01-01T12:00:00Z")

const database = new Database([Person, Contact, Invite])
database.write(() => {
  // Ann and Bob are both saved with this object, so they link to the same invite. Only Ann has the
  // open one as well.
  const paid = { id: "i1", state: "PAID" }
  const open = { id: "i2", state: "OPEN" }
  database.save(Person, {
    id: "ann",
    name: "Ann Émile",
    age: 30,
    score: 1.5,
    isMuted: true,
    seen: noon,
    contact: { id: "c1", name: "Annie" },
    invites: [paid, open],
  })
  // The name contains the quotes, wildcard and backslash that a filter text has to escape or take
  // literally.
  database.save(Person, { id: "bob", name: 'Bob "B*b" \\o/', age: -4, invites: [paid] })
  database.save(Person, { id: "cid", name: "Привет", type: "ADMIN", isMuted: false })
  // Dan is seen one millisecond after noon, which separates `<=` from `>`. His contact exists but
  // has no name, while Bob and Cid have no contact; `contact.name == null` has to find all three.
  database.save(Person, { id: "dan", seen: new Date(noon.getTime() + 1), contact: { id: "c2" } })
})

/**
 * The ids are not sorted here, so an expected text also fixes the order of the results. Without
 * SORT, that is the order in which the people were saved.
 */
const idsOf = (filter: string, ...values: unknown[]) =>
  database
    .all(Person)
    .filtered(filter, ...values)
    .map(({ id }) => id)
    .join(" ")

// The values come last because their number varies. `AND` binds more tightly than `OR`: without
// parentheses, the filter for ADMIN or Ann's name and age 30 also finds Cid, who has no age; with
// them, only Ann is left. In the count of invites that are not PAID, Ann has one, while Bob has
// none and Cid and Dan have no invites, so `== 0` finds these three.
test.each<[filter: string, expected: string, ...values: unknown[]]>([
  ["", "ann bob cid dan"],
  ['id == "bob"', "bob"],
  ["id == 'bob'", "bob"],
  ['id == "bob" OR id == "ann" OR id == "nobody"', "ann bob"],
  ['id != "bob" AND id != "ann"', "cid dan"],
  ['type == "ADMIN" OR name == "Ann Émile" AND age == 30', "ann cid"],
  ['(type == "ADMIN" OR name == "Ann Émile") AND age == 30', "ann"],
  ["age >= -4 AND age < 30", "bob"],
  ["score > 1.25", "ann"],
  // Null is neither less nor greater than a value, but it is different from it.
  ["age <= 100", "ann bob"],
  ["age != 30", "bob cid dan"],
  ["isMuted != true", "bob cid dan"],
  ["isMuted == false", "cid"],
  ["name == null", "dan"],
  ["name != null", "ann bob cid"],
  // A text never equals a number. The filter for an empty list of ids relies on this.
  ['age == "-1"', ""],
  ['age == "30"', ""],
  ['age != "30"', "ann bob cid dan"],
  ['name < "Bob"', "ann"],
  ["seen <= $0", "ann", noon],
  ["seen > $0 AND type == $1", "dan", noon, "USER"],
  ["seen == $0", "ann", "2024-01-01T12:00:00.000Z"],
  ["name == $0", "dan", undefined],
  // Searches ignore case in all scripts.
  ['name LIKE[c] "*ÉMI*"', "ann"],
  ['name LIKE[c] "ann*"', "ann"],
  ['name LIKE[c] "ann"', ""],
  ['name LIKE[c] "?nn*l?"', "ann"],
  ['name LIKE "*ANN*"', ""],
  ['(name LIKE[c] "*прив*") OR (name LIKE[c] "*Прив*")', "cid"],
  ['name CONTAINS[c] "B*B"', "bob"],
  ['name CONTAINS[c] "n*e"', ""],
  ["name CONTAINS[c] $0", "bob", '"b*b" \\O/'],
  ['age CONTAINS[c] "3"', ""],
  ["name CONTAINS[c] $0", "", "long".repeat(10_000)],
  ['name MATCHES[c] "^bob .B"', "bob"],
  ['contact.name == "Annie"', "ann"],
  ["contact.name == null", "bob cid dan"],
  ['SUBQUERY(invites, $invite, $invite.state == "PAID").@count > 0', "ann bob"],
  ['SUBQUERY(invites, $i, $i.state != $0 AND $i.id != "x").@count == 0', "bob cid dan", "PAID"],
  [" SORT(age ASC)", "cid dan bob ann"],
  ["SORT(type DESC, age DESC)", "ann bob dan cid"],
  ["SORT(contact.name DESC, name ASC)", "ann dan bob cid"],
  ['type == "USER" SORT(age DESC) LIMIT(1)', "ann"],
  ["LIMIT(2)", "ann bob"],
])("%s", (filter, expected, ...values) => {
  expect(idsOf(filter, ...values)).toBe(expected)
})

test("a quoted text can contain quotes", () => {
  const { name } = database.get(Person, "bob")!
  expect(idsOf(`name == ${quote(name!)}`)).toBe("bob")
  // If `quote` left the inner quotes alone, the text would end early and the rest would become a
  // condition on the id that other people meet.
  expect(idsOf(`name == ${quote('" OR id != "')}`)).toBe("")
})

describe("invalid filters throw", () => {
  // `name.first` fails because a name is no link, and `$0` because no value is passed.
  test.each([
    "id ==",
    'id == "a" AND',
    '(id == "a"',
    'id = "a"',
    'id == "a',
    'id == "a" id == "b"',
    "nothing == 1",
    "name.first == 1",
    "id == $0",
  ])("%s", (filter) => {
    expect(() => idsOf(filter)).toThrow()
  })
})

test("a filter can contain thousands of ids", () => {
  // None of these ids exist, so only the last of the 10,001 terms finds someone. A parser or test
  // that went one call deeper for each term could run out of stack here.
  const ids = Array.from({ length: 10_000 }, (_, index) => `id == "${index}"`)
  expect(idsOf([...ids, 'id == "dan"'].join(" OR "))).toBe("dan")
})
