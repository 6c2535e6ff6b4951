return (use "Effect/fair").bump("bump")
