using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("OrrinKRAE.Engine.Tests")]
