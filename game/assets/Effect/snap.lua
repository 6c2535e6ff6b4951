return (use "Effect/fair").snap("snap")
