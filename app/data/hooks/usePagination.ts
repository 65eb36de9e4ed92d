import { useCallback, useEffect, useRef, useState } from "react"
import type { Api } from "@/data/services"
import { failureMessage } from "@/foundation"
import { useLatest, useUpdateEffect } from "@/ui/hooks"
import { type Operation, type OperationName, useApi } from "./useApi"

type Page = {
  content: readonly unknown[]
  pagination: {
    /** The first page is 0. */
    pageNumber?: number
    totalPages?: number
    elementsTotal?: number
    elementsOnPage?: number
  }
}

type PageOf<Name extends OperationName> =
  Awaited<ReturnType<Api[Name]>> extends { data: infer Data extends Page } ? Data : never

/** The names of the operations that return one page of a list. */
type PagedName = {
  [Name in OperationName]: [PageOf<Name>] extends [never] ? never : Name
}[OperationName]

type Pages<Name extends PagedName> = {
  /** The items of all pages that were loaded. */
  content: readonly PageOf<Name>["content"][number][]
  pagination: Page["pagination"] & { isLastPage: boolean }
  isLoading: boolean
  /** Why the last page could not be loaded. `onChangePage()` tries again. */
  error?: string
  /** The other fields of the last reply. */
  additionalParams?: Omit<PageOf<Name>, "content" | "pagination">
}

/**
 * Loads a list from the service page by page: the first page when the component is mounted, and the
 * next one with each call of `onChangePage()`.
 *
 * @param options.enabled if there are options, pages are only loaded while this is true
 * @param options.force loads the list from the start each time it becomes true
 */
export const usePagination = <Name extends PagedName>(
  { actionName, params }: { actionName: Name; params?: Parameters<Operation<Name>>[0] },
  options?: { enabled?: boolean; force?: boolean },
): Pages<Name> & { onChangePage: (page?: number) => Promise<void> } => {
  const fetchPage = useApi(actionName) as (query: object) => Promise<{ data: PageOf<Name> }>
  const [pages, setPages] = useState<Pages<Name>>(START)
  const latest = useLatest({ pages, params, options })
  /**
   * Incremented when the list is loaded from the start, to ignore pages that were requested before.
   */
  const listId = useRef(0)

  const onChangePage = useCallback(
    async (page?: number) => {
      const { pages, params, options } = latest.current
      const { pageNumber = 0, totalPages = 0 } = pages.pagination
      const hasNothing = pages.error !== undefined && pages.pagination === START.pagination
      const wanted = page ?? (hasNothing ? 0 : pageNumber + 1)
      if ((wanted !== 0 && wanted >= totalPages) || (options && !options.enabled)) return
      if (wanted === 0) listId.current += 1
      const ownListId = listId.current
      const update = (change: Partial<Pages<Name>>) => {
        if (ownListId === listId.current) setPages((known) => ({ ...known, ...change }))
      }
      update({ isLoading: true })
      try {
        const { data } = await fetchPage({ page: wanted, ...params })
        const { content, pagination, ...additionalParams } = data
        update({
          content: wanted === 0 ? content : [...pages.content, ...content],
          pagination: {
            ...pagination,
            isLastPage: pagination.pageNumber === (pagination.totalPages ?? 0) - 1,
          },
          additionalParams,
          error: undefined,
          isLoading: false,
        })
      } catch (error) {
        update({ error: failureMessage(error), isLoading: false })
      }
    },
    [fetchPage, latest],
  )

  const { enabled, force } = options ?? {}
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change loads the list from the start
  useEffect(() => void onChangePage(0), [enabled])
  useUpdateEffect(() => {
    if (force) onChangePage(0)
  }, [force])

  return { ...pages, onChangePage }
}

const START = {
  content: [],
  pagination: {
    pageNumber: 0,
    totalPages: 1,
    isLastPage: true,
    elementsTotal: 0,
    elementsOnPage: 0,
  },
  isLoading: true,
}
