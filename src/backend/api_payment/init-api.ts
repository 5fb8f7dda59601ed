/** The payment back end knows it, but offers nothing there yet. */
export class InitApi {}
