return (use "Effect/kinds").heal("heal", 0.5)
