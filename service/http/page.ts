/** One page of a list, selected by the query parameters `page` and `size`. */
export const page = <T>(
  items: readonly T[],
  query: URLSearchParams,
  totalAmount = items.length,
) => {
  const size = Number(query.get("size") ?? 20)
  const number = Number(query.get("page") ?? 0)
  const content = items.slice(number * size, (number + 1) * size)
  return {
    totalAmount,
    totalElements: items.length,
    pagination: {
      pageNumber: number,
      totalPages: Math.ceil(items.length / size),
      elementsOnPage: content.length,
      elementsTotal: items.length,
    },
    content,
  }
}
