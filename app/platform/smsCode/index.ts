/**
 * Waits for an SMS with a sign-in code for this address, which the user has to share. Browsers only
 * accept messages whose last line is "@host #1234". Resolves with `undefined` when there is no
 * code, or if the browser doesn't support this.
 */
export const listenOTP = async (): Promise<string | undefined> => {
  removeOTPListener()
  if (!("OTPCredential" in globalThis)) return undefined
  const listener = new AbortController()
  listening = listener
  const credential = await navigator.credentials
    .get({ otp: { transport: ["sms"] }, signal: listener.signal } as CredentialRequestOptions)
    .catch(() => null)
  return (credential as { code?: string } | null)?.code
}

/** Ends a running `listenOTP`, which then resolves without a code. */
export const removeOTPListener = (): void => listening?.abort()

let listening: AbortController | undefined
