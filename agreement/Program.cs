using OrrinKRAE.Agreed;

// Writes the classes by which panels know their screens into the file that is named.
File.WriteAllText(args[0], Classes.All());
