import { mixed, string } from "yup"
import { chosenBy, record } from "./caster"
import { IdJsonSchema } from "./shared"

/** `deviceId` is the user name in the sign-in token, see `generateAuthToken`. */
export const AccountDatabaseJSONSchema = record({ deviceId: IdJsonSchema })

const TRANSPORTS = ["SMS", "ZEK"] as const
type Transport = (typeof TRANSPORTS)[number]

export const CreateAccountServerJSONSchema = record(
  {
    role: string(),
    /** The phone number in international form, or the one-time code of the identity service. */
    authOrigin: string().required(),
    uniqueDeviceId: string().required(),
    transport: string().oneOf(TRANSPORTS).required(),
    client: chosenBy(["transport"], (transport?: Transport) =>
      transport === "SMS" ? string().oneOf(["IOS", "ANDROID"]).required() : mixed(),
    ),
    password: chosenBy(["transport"], (transport?: Transport) =>
      transport === "ZEK" ? string().required() : mixed(),
    ),
  },
  { recipient: "authOrigin" },
)

export const VerifyAccountServerJSONSchema = record(
  { authOrigin: string().required(), password: string().required() },
  { recipient: "authOrigin" },
)
