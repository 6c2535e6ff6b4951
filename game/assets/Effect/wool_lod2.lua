return (use "Effect/buffs").wool("wool", 0.5)
