return (use "Effect/skills").guard("guard", 1)
