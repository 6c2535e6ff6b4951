return (use "Effect/skills").moss("moss", 0.5)
