return (use "Effect/skills").parcel("parcel", 1)
