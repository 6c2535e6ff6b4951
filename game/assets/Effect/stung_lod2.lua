return (use "Effect/buffs").stung("stung", 0.5)
