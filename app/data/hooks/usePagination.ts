import { useCallback, useEffect, useRef, useState } from "react"
import type { Api } from "@/data/services"
import { type Operation, type OperationName, useApi } from "./useApi"
import { useLatest } from "./useLatest"
import { useUpdateEffect } from "./useUpdateEffect"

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

/** The operations whose reply is one page of a list. */
type PagedName = {
  [Name in OperationName]: [PageOf<Name>] extends [never] ? never : Name
}[OperationName]

type Pages<Name extends PagedName> = {
  /** The items of all pages so far. */
  content: readonly PageOf<Name>["content"][number][]
  pagination: Page["pagination"] & { isLastPage: boolean }
  isLoading: boolean
  /** What the latest failure said; it stays when a later page comes. */
  error?: string
  /** What the latest reply tells beside its page. */
  additionalParams?: Omit<PageOf<Name>, "content" | "pagination">
}

/**
 * A list of the service, read page by page: the first one when the component is shown, the next one
 * with each `onChangePage()`.
 *
 * @param options.enabled when there are options, nothing is asked for without it
 * @param options.force starts over each time that it becomes true
 */
export const usePagination = <Name extends PagedName>(
  { actionName, params }: { actionName: Name; params?: Parameters<Operation<Name>>[0] },
  options?: { enabled?: boolean; force?: boolean },
): Pages<Name> & { onChangePage: (page?: number) => Promise<void> } => {
  const fetchPage = useApi(actionName) as (query: object) => Promise<{ data: PageOf<Name> }>
  const [pages, setPages] = useState<Pages<Name>>(START)
  const latest = useLatest({ pages, params, options })
  /** Grows when the list starts over: pages of the list before don't belong to it. */
  const list = useRef(0)

  const onChangePage = useCallback(
    async (page?: number) => {
      const { pages, params, options } = latest.current
      const { pageNumber = 0, totalPages = 0 } = pages.pagination
      const wanted = page ?? pageNumber + 1
      if ((wanted !== 0 && wanted >= totalPages) || (options && !options.enabled)) return
      if (wanted === 0) list.current += 1
      const ownList = list.current
      const update = (change: Partial<Pages<Name>>) => {
        if (ownList === list.current) setPages((known) => ({ ...known, ...change }))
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
          isLoading: false,
        })
      } catch (error) {
        update({ error: (error as Error).message, isLoading: false })
      }
    },
    [fetchPage, latest],
  )

  const { enabled, force } = options ?? {}
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of it starts the list over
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
