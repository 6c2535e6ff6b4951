return (use "Effect/fair").bump("bump", 0.6)
