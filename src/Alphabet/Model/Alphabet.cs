namespace Pexil.Alphabet;

public sealed class Alphabet
{
    public int Length;
    public List<Letter> Value = [];
}
