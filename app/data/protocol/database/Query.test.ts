/*
 * Checks the exact text of the conditions that `Query` builds, since the database parses that
 * text, including the condition for empty or absent lists and the escaping of strings.
 */
import { expect, test } from "vitest"
import { Query } from "./Query"

test.each([
  ["any of them", Query.OR("id", ["a", "b"]), 'id == "a" OR id == "b"'],
  ["all of them", Query.AND("count", [1, 2], ">"), "count > 1 AND count > 2"],
  ["none of them", Query.AND("read", [true], "!="), "read != true"],
  ["no values", Query.OR("id", []), 'id == "-1"'],
  ["no list", Query.AND("id", undefined, "!="), 'id == "-1"'],
  ["quotes and backslashes", Query.OR("name", ['a" OR "\\']), 'name == "a\\" OR \\"\\\\"'],
])("a query for %s", (_, filter, expected) => {
  expect(filter).toBe(expected)
})
