import type { HttpClient, Patient } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

/** The medical edition: patients, and the replies proposed to them. */
export class MedicalRecords {
  syncSuggestedMessages(this: Api): Promise<unknown> {
    throw new Error("not built")
  }

  syncPatients(this: Api): Promise<unknown> {
    throw new Error("not built")
  }

  getPatients(this: Api): ReaderPair<Results<Patient>> {
    throw new Error("not built")
  }

  getPatient(this: Api, _id: string): ReaderPair<Patient, ReturnType<HttpClient["getPatient"]>> {
    throw new Error("not built")
  }
}
