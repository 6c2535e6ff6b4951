return (use "Effect/kinds").heal("heal", 1)
