using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("OrrinKRAE.Mobile.Tests")]
