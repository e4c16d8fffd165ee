using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("OrrinKRAE.Bench")]
[assembly: InternalsVisibleTo("OrrinKRAE.Mobile.Tests")]
[assembly: InternalsVisibleTo("Vantor.Client.Tests")]
