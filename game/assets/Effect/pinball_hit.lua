return (use "Effect/fair").plop("pinball_hit", 0.6, true)
