using OrrinKRAE.Agreed;

// Writes the classes by which panels know their screens into the file that is named.
try
{
    File.WriteAllText(args[0], Classes.All());
    return 0;
}
catch (InvalidDataException fault)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}
