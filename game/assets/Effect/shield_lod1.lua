return (use "Effect/buffs").shield("shield", 1)
