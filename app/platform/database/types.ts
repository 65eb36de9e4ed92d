/** The declaration of one property of a record. Created by the functions of `properties.ts`. */
export type Property<T = unknown> = {
  kind: "text" | "integer" | "double" | "boolean" | "date" | "textList" | "link" | "links"
  /** The record class that a link leads to. */
  target?: string
  optional: boolean
  indexed: boolean
  /** Allows null as an element of a text list. */
  nullElements?: boolean
  /** The value of new records that don't set the property. Dates can be ISO 8601 strings. */
  default?: unknown
  /** Carries the property's type; never set. */
  readonly type?: T
}

export type Properties = Record<string, Property>

/** The types of a record's properties when they are read. */
export type Fields<P extends Properties> = {
  -readonly [Key in keyof P]: P[Key] extends Property<infer T> ? T : never
}

export type RecordDeclaration = {
  name: string
  primaryKey: string
  properties: Properties
}

/**
 * A stored record. It always has the current values and, after its deletion, the last ones. There
 * is one object for each stored record, so the data layer can compare them by identity. Components
 * get views of them, see `viewOf`.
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
 * Positions in the result, ascending. Deletions and old modifications refer to the result before
 * the commit, the others to the result after it. A moved record counts as deleted and inserted.
 */
export type CollectionChange = {
  insertions: number[]
  deletions: number[]
  newModifications: number[]
  oldModifications: number[]
}

type CollectionListener<T> = (results: Results<T>, change: CollectionChange) => void

/**
 * A live result, which is updated after every write. A `for…of` loop isn't affected by writes in
 * its body; a loop by index needs `snapshot`.
 */
export interface Results<T> extends Iterable<T> {
  readonly length: number
  readonly [index: number]: T
  at(index: number): T | undefined
  /** False once the database is closed. */
  isValid(): boolean
  /**
   * The current members as a frozen array, which stays the same until a commit changes the result.
   */
  snapshot(): readonly T[]
  /** Like `snapshot`, but with the views that components need, see `viewOf`. */
  views(): readonly T[]
  /**
   * Finds the members one by one, in no particular order. A loop over them can pause and let the page
   * respond, while all other ways to read a large result evaluate the whole query first.
   */
  scan(): Iterable<T>
  map<U>(transform: (record: T, index: number) => U): U[]
  /** `values` replace the placeholders `$0`, `$1`, … in the filter. */
  filtered(filter: string, ...values: unknown[]): Results<T>
  sorted(field: keyof T & string, descending?: boolean): Results<T>
  /** The smallest value of the field without nulls; `undefined` when there is none. */
  min<Field extends keyof T>(field: Field): NonNullable<T[Field]> | undefined
  max<Field extends keyof T>(field: Field): NonNullable<T[Field]> | undefined
  /** Sets the field of every member. Only possible inside a write. */
  update<Field extends keyof T>(field: Field, value: T[Field]): void
  /** Called after a commit that changed the result, once for each transaction. */
  addListener(listener: CollectionListener<T>): void
  removeListener(listener: CollectionListener<T>): void
}

export interface ObjectDatabase {
  readonly isClosed: boolean
  /** True while the action of a `write` runs. No listeners can be added during that time. */
  readonly isInTransaction: boolean
  /** Increases with each changed record. While it stays the same, so does all data. */
  readonly changeCount: number
  /**
   * Runs `action` as one commit, which is undone if the action throws. Listeners are called before
   * `write` returns, except when a listener itself writes.
   */
  write<T>(action: () => T): T
  get<T extends StoredRecord>(type: RecordClass<T>, id: string | number): T | undefined
  all<T extends StoredRecord>(type: RecordClass<T>): Results<T>
  /**
   * Creates the record, or changes the given properties of the stored one. Null is ignored for
   * properties that can't be null. Plain objects in links are saved the same way. Throws when a new
   * record lacks a required property, and doesn't store it then.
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
  /** The name of the stored database. Each account has its own. */
  name: string
  /** 64 bytes. */
  key: Uint8Array
  classes: readonly RecordClass[]
  version: number
  /**
   * Migrates the records of an older version, before any other code reads them. Runs inside a
   * write.
   */
  migrate?: (old: MigrationView, current: ObjectDatabase) => void
  /** Makes another tab that holds the database store its last commits and close it. */
  takeOver?: boolean
  /**
   * Starts with an empty database if the key can't read any of the stored ones. These are kept
   * until the database is deleted, and can be opened again with their own key.
   */
  setAsideUnreadable?: boolean
  /** Called when commits can't be stored, and with `undefined` once they can be stored again. */
  onStorageFailure?: (failure: StorageFailure | undefined) => void
}

/**
 * "full": the device has no space left. "lost": another tab has taken the database over, and this
 * one is closed. Commits that can't be stored stay readable and are retried.
 */
export type StorageFailure = { code: "full" | "lost" | "unknown"; cause?: unknown }

/**
 * The records as an older version stored them, including properties that are no longer declared.
 * Links are keys.
 */
export interface MigrationView {
  readonly version: number
  /** In the same order as `all` of the current database. */
  all(className: string): Readonly<Record<string, unknown>>[]
}

/**
 * Why a database did not open. "undecryptable" and "damaged" ones can be set aside.
 * "busy": another tab holds it. "newer": a later version of the client wrote it.
 */
export type OpeningFailure = "undecryptable" | "damaged" | "newer" | "busy" | "unavailable"
