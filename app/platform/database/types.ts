/** How one property of a record is kept. Built by the functions of `properties.ts`. */
export type Property<T = unknown> = {
  kind: "text" | "integer" | "double" | "boolean" | "date" | "textList" | "link" | "links"
  /** The record class that a link leads to. */
  target?: string
  optional: boolean
  indexed: boolean
  /** A text list may hold null among its texts. */
  nullElements?: boolean
  /** Given to a new record whose object lacks the property; a date may be given as ISO text. */
  default?: unknown
  /** Carries the property's type; never set. */
  readonly type?: T
}

export type Properties = Record<string, Property>

/** What a record's properties read as. */
export type Fields<P extends Properties> = {
  -readonly [Key in keyof P]: P[Key] extends Property<infer T> ? T : never
}

export type RecordDeclaration = {
  name: string
  primaryKey: string
  properties: Properties
}

/**
 * A stored record. It always shows the present state of its row, and the last one once it is
 * deleted. There is one object for each stored record, so the data layer can compare them by
 * identity. Components get views of them, see `viewOf`.
 */
export interface StoredRecord {
  /** False once the record is deleted or its database closed. */
  isValid(): boolean
  /** The declared properties as a plain object, linked records included. */
  toJSON(): Record<string, unknown>
  /** Called after a commit that changed the record or one that it links to. */
  addListener(listener: RecordListener<this>): void
  removeListener(listener: RecordListener<this>): void
}

export type RecordClass<T extends StoredRecord = StoredRecord> = (new () => T) & {
  declaration: RecordDeclaration
}

export type RecordChange = { deleted: boolean; changedProperties: string[] }

export type RecordListener<T> = (record: T, change: RecordChange) => void

/**
 * Positions in the result, ascending: deletions and old modifications before the commit, the
 * others after it. A record that a change moved counts as deleted and inserted.
 */
export type CollectionChange = {
  insertions: number[]
  deletions: number[]
  newModifications: number[]
  oldModifications: number[]
}

type CollectionListener<T> = (results: Results<T>, change: CollectionChange) => void

/**
 * A live result: it follows every write and keeps its filter and order. A loop over it runs over
 * the records that it held when the loop began, whatever is written meanwhile; only a loop that
 * counts positions itself needs `snapshot`.
 */
export interface Results<T> extends Iterable<T> {
  readonly length: number
  readonly [index: number]: T
  at(index: number): T | undefined
  /** False once the database is closed. */
  isValid(): boolean
  /** The present members, frozen. The same array comes again until a commit changes the result. */
  snapshot(): readonly T[]
  /** The same for components: a view of each member, see `viewOf`. */
  views(): readonly T[]
  map<U>(transform: (record: T, index: number) => U): U[]
  /** `$0`, `$1`, … in the filter stand for the values. */
  filtered(filter: string, ...values: unknown[]): Results<T>
  sorted(field: keyof T & string, descending?: boolean): Results<T>
  /** The least value of the field, nulls apart; undefined when there is none. */
  min<Field extends keyof T>(field: Field): NonNullable<T[Field]> | undefined
  max<Field extends keyof T>(field: Field): NonNullable<T[Field]> | undefined
  /** Sets the field of every member, inside a write. */
  update<Field extends keyof T>(field: Field, value: T[Field]): void
  /** Called after a commit that changed the result, once for each transaction. */
  addListener(listener: CollectionListener<T>): void
  removeListener(listener: CollectionListener<T>): void
}

export interface ObjectDatabase {
  readonly isClosed: boolean
  /** True while the action of a `write` runs. Listeners may write, but not be added, meanwhile. */
  readonly isInTransaction: boolean
  /** Grows with each changed record: while it stays, so does all that was read. */
  readonly changeCount: number
  /**
   * Runs `action` as one commit. Everything that it changed is undone when it raises. Listeners
   * hear of the commit before `write` returns, unless one of them called it.
   */
  write<T>(action: () => T): T
  get<T extends StoredRecord>(type: RecordClass<T>, id: string | number): T | undefined
  all<T extends StoredRecord>(type: RecordClass<T>): Results<T>
  /**
   * Creates the record, or changes those properties of the stored one that `values` carries; a null
   * that a property can't hold counts as not carried.
   * A plain object in a link is stored the same way. Raises when a new record lacks a required
   * property, and then stores nothing of it.
   */
  save<T extends StoredRecord>(type: RecordClass<T>, values: object): T
  delete(records: StoredRecord | Iterable<StoredRecord>): void
  deleteAll(): void
  /** Resolves once every commit so far is on disk; rejects when it can't be stored. */
  flush(): Promise<void>
  /** Closes at once for readers and writers; resolves when the last commits are on disk. */
  close(): Promise<void>
  /** Stores a copy under another name. It opens with the same key. */
  copyTo(name: string): Promise<void>
}

export type DatabaseOptions = {
  /** Names the stored database; one for each account. */
  name: string
  /** 64 bytes. */
  key: Uint8Array
  classes: readonly RecordClass[]
  version: number
  /**
   * Brings the records of an older version to the present one, before anything else reads them.
   * It runs inside a write.
   */
  migrate?: (old: MigrationView, current: ObjectDatabase) => void
  /** Makes another tab that holds the database store its last commits and close it. */
  takeOver?: boolean
  /**
   * Begins an empty database when the key can read none that is stored. The unreadable ones stay
   * beside it until the database is deleted, and open again with their own key.
   */
  setAsideUnreadable?: boolean
  /** Called when commits can't be stored, and again with nothing once they can. */
  onStorageFailure?: (failure: StorageFailure | undefined) => void
}

/**
 * "full": the device has no room left. "lost": another tab has taken the database over, and this
 * one is closed. Commits that can't be stored stay readable and are tried again.
 */
export type StorageFailure = { code: "full" | "lost" | "unknown"; cause?: unknown }

/**
 * The records as an older version stored them, also with properties no longer declared. A link is
 * the key of its record.
 */
export interface MigrationView {
  readonly version: number
  /** In the order in which `all` of the present database gives the same records. */
  all(className: string): Readonly<Record<string, unknown>>[]
}

/**
 * Why a database did not open. "undecryptable" and "damaged" ones can be set aside.
 * "busy": another tab holds it. "newer": a later version of the client wrote it.
 */
export type OpeningFailure = "undecryptable" | "damaged" | "newer" | "busy" | "unavailable"
