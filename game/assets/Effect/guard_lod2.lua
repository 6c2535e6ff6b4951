return (use "Effect/skills").guard("guard", 0.5)
