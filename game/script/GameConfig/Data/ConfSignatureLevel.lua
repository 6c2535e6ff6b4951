-- Effects of heroes that have been signed, by their signature level.
ConfSignatureLevel = {
  keys = {},
}
