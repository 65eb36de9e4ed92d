/*
 * Keeps one map from table names to record classes and derives the rest from it: the list of
 * classes, the lookup by name and the type of the records in a table. `DatabaseClient` goes
 * through `classOf` when it saves, and types its parameters with `RecordOf`, so values and class
 * belong to the same table.
 */
import type { TableName } from "@/foundation"
import type { RecordClass } from "@/platform/database"
import { Address } from "./records/Address"
import { Appointment } from "./records/Appointment"
import { AppointmentInvite } from "./records/AppointmentInvite"
import { Attachment } from "./records/Attachment"
import { CommentsCount } from "./records/CommentsCount"
import { Contact } from "./records/Contact"
import { DiscoveryRoom } from "./records/DiscoveryRoom"
import { FeedPost } from "./records/FeedPost"
import { Invitation } from "./records/Invitation"
import { LinkMeta } from "./records/LinkMeta"
import { Message } from "./records/Message"
import { MessageStatistic } from "./records/MessageStatistic"
import { MessageSuggest } from "./records/MessageSuggest"
import { Patient } from "./records/Patient"
import { Product } from "./records/Product"
import { Reaction } from "./records/Reaction"
import { RedEnvelope } from "./records/RedEnvelope"
import { Room } from "./records/Room"
import { SearchHistory } from "./records/SearchHistory"
import { TaxInfo } from "./records/TaxInfo"
import { Topic } from "./records/Topic"
import { User } from "./records/User"

/**
 * Increment this when you change the fields of a record, and add a step to `migration` if stored
 * data has to change.
 */
export const SCHEMA_VERSION = 42

/**
 * Each key has to be a table name, because `classOf` uses the name as the key.
 */
export const recordClasses = {
  Address,
  Appointment,
  AppointmentInvite,
  Attachment,
  Contact,
  Invitation,
  LinkMeta,
  Message,
  MessageStatistic,
  MessageSuggest,
  Patient,
  Product,
  Reaction,
  RedEnvelope,
  Room,
  DiscoveryRoom,
  CommentsCount,
  SearchHistory,
  TaxInfo,
  Topic,
  User,
  FeedPost,
}

export const databaseSchema = Object.values(recordClasses)

export const classOf = (table: TableName): RecordClass => recordClasses[table]

/** The type of the records in a table. */
export type RecordOf<Table extends TableName> = Records[Table]

/**
 * Goes through every `TableName`, so a name that has no entry in `recordClasses` is a type error
 * here.
 */
type Records = { [Name in TableName]: InstanceType<(typeof recordClasses)[Name]> }
