return (use "Effect/buffs").stung("stung", 1)
