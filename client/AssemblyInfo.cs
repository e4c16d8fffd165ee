using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("OrrinKRAE.Bench")]
