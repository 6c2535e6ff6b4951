return (use "Effect/buffs").toll("toll", 0.5)
