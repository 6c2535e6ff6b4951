return (use "Effect/buffs").toll("toll", 1)
