import { isIOS } from "../device"

export type WalletRequest = {
  /** With a point, for example "2.50". */
  amount: string
  currency: string
  /** Names the purchase in the wallet, for example "Tip to Ann". */
  label: string
}

type Merchant = { merchantId: string; publishableKey: string }

/** Resolves with whether the phone has a wallet with a card in it. */
export const findWallet = async (merchant: Merchant): Promise<boolean> => {
  try {
    const sample = { amount: "1.00", currency: "USD", label: "Total" }
    return await createRequest(merchant, sample).canMakePayment()
  } catch {
    // The browser can't pay, or doesn't allow this page to.
    return false
  }
}

/** Shows the wallet until the user has paid or refused. Browsers only allow it in a click handler. */
export const openWallet = async (
  merchant: Merchant,
  payment: WalletRequest,
  startSession: (session: { merchantId: string; address: string }) => Promise<unknown>,
): Promise<{ tokenId: string }> => {
  const request = createRequest(merchant, payment)
  // Apple only shows its wallet to merchants that can prove who they are.
  request.addEventListener("merchantvalidation", (event) => {
    const { validationURL, complete } = event as MerchantValidationEvent
    complete.call(event, startSession({ merchantId: merchant.merchantId, address: validationURL }))
  })
  try {
    response = await request.show()
  } catch (error) {
    const isCancelled = error instanceof DOMException && error.name === "AbortError"
    throw isCancelled ? Object.assign(new Error(error.message), { code: "cancelled" }) : error
  }
  const { token, paymentMethodData } = response.details as WalletDetails
  return { tokenId: paymentMethodData?.tokenizationData.token ?? JSON.stringify(token) }
}

/** Closes the wallet, which shows the user whether the payment was made. */
export const closeWallet = async (result: "success" | "fail"): Promise<void> => {
  const open = response
  response = undefined
  // The browser closes a wallet that has waited too long, and then refuses to do it again.
  await open?.complete(result).catch(() => {})
}

let response: PaymentResponse | undefined

const createRequest = (
  { merchantId, publishableKey }: Merchant,
  { amount, currency, label }: WalletRequest,
) => {
  const apple = {
    supportedMethods: "https://apple.com/apple-pay",
    data: {
      version: 3,
      merchantIdentifier: merchantId,
      merchantCapabilities: ["supports3DS"],
      supportedNetworks: ["amex", "masterCard", "visa"],
      countryCode: "US",
    },
  }
  const google = {
    supportedMethods: "https://google.com/pay",
    data: {
      environment: publishableKey.includes("test") ? "TEST" : "PRODUCTION",
      apiVersion: 2,
      apiVersionMinor: 0,
      merchantInfo: { merchantId },
      allowedPaymentMethods: [
        {
          type: "CARD",
          parameters: {
            allowedAuthMethods: ["PAN_ONLY", "CRYPTOGRAM_3DS"],
            allowedCardNetworks: ["AMEX", "MASTERCARD", "VISA"],
          },
          tokenizationSpecification: {
            type: "PAYMENT_GATEWAY",
            parameters: { gateway: "stripe", "stripe:publishableKey": publishableKey },
          },
        },
      ],
    },
  }
  return new PaymentRequest([isIOS ? apple : google], {
    total: { label, amount: { value: amount, currency } },
  })
}

type MerchantValidationEvent = Event & {
  validationURL: string
  complete: (session: Promise<unknown>) => void
}

/** Each wallet gives its token in another place. */
type WalletDetails = {
  token?: unknown
  paymentMethodData?: { tokenizationData: { token: string } }
}
