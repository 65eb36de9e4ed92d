/** Nothing where the value is no time. */
export const convertToDate = (value?: string | number | Date | null): Date | undefined => {
  const date = new Date(value ?? Number.NaN)
  return Number.isNaN(date.getTime()) ? undefined : date
}

/** In milliseconds. */
export const getDatesDiff = ({
  dateFrom,
  dateTo = new Date(),
}: {
  dateFrom: Date
  dateTo?: Date
}): number => dateTo.getTime() - dateFrom.getTime()
