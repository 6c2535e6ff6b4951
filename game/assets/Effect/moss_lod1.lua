return (use "Effect/skills").moss("moss", 1)
