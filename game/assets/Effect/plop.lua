return (use "Effect/fair").plop("plop")
