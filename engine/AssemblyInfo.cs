using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("OrrinKRAE.Engine.Tests")]
[assembly: InternalsVisibleTo("OrrinKRAE.Bench")]
[assembly: InternalsVisibleTo("OrrinKRAE.Mobile.Tests")]
