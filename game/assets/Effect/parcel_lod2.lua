return (use "Effect/skills").parcel("parcel", 0.5)
