/**
 * Reads a table that has a line for each type of message or payment. There is none for a type that
 * only a newer service knows.
 */
export const lookUp = <Line>(
  table: Readonly<Record<string, Line>>,
  type: unknown,
): Line | undefined =>
  typeof type === "string" && Object.hasOwn(table, type) ? table[type] : undefined
