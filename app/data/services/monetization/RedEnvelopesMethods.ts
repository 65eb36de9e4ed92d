export class RedEnvelopesMethods {}
