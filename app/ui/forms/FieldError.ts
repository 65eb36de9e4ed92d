/** Thrown by the function that saves a form, to show at a field why the service refused it. */
export class FieldError extends Error {
  constructor(
    readonly field: string,
    message: string,
  ) {
    super(message)
  }
}
