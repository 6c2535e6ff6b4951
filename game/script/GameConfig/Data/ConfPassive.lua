-- Passive skills. Those of type 0 add to attributes (ConfProperty plus 1 for an amount, plus 2 for a part) from the
-- hero's stage need_stage on, where a script asks CFormulaAttr for a hero's strength with skills. No fight here counts them.
ConfPassive = {
  keys = {100103, 100203},

  [100103] = {id = 100103, name = "Oak Planks", level = 1, need_stage = 1, dec = "The door holds a tenth more.",
    attlist = {{att = 12, num = 0.1}}},
  [100203] = {id = 100203, name = "Steady Hand", level = 1, need_stage = 2, dec = "Hits hurt more.",
    attlist = {{att = 32, num = 0.1}, {att = 141, num = 0.2}}},
}
