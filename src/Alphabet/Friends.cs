[assembly: System.Runtime.CompilerServices.InternalsVisibleTo("Alphabet.Tests")]
