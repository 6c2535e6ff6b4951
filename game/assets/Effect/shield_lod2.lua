return (use "Effect/buffs").shield("shield", 0.5)
