using System.Globalization;

namespace Pexil.Engine;

/// <summary>
/// A small formula over variables: "countNeeded - 1", "@Boxes &lt;= 0 and !part", "place + [0, 4000, 0]", "name + '_Copy'", "to.x".
/// </summary>
public abstract class Expression
{
    public abstract Value Get();

    /// <summary>Names are looked up once, here; an unknown one is an error.</summary>
    public static Expression Parse(string text, Func<string, Variable?> find)
    {
        var parser = new Parser(text, find);
        var expression = parser.ParseOr();
        parser.End();
        return expression;
    }

    public static Expression Constant(Value value) => new Fixed(value);

    /// <summary>The variable, if the formula is nothing but its name.</summary>
    public virtual Variable? Variable => null;

    private sealed class Fixed(Value value) : Expression
    {
        public override Value Get() => value;
    }

    private sealed class Named(Variable variable) : Expression
    {
        public override Variable Variable => variable;
        public override Value Get() => variable.Value;
    }

    private sealed class Part(Expression of, int axis) : Expression
    {
        public override Value Get() => Value.Of((double)of.Get().Part(axis));
    }

    private sealed class Vector(Expression x, Expression y, Expression? z) : Expression
    {
        public override Value Get() => z is null
            ? Value.Of(new Vector2((float)x.Get().Number, (float)y.Get().Number))
            : Value.Of(new Vector3((float)x.Get().Number, (float)y.Get().Number, (float)z.Get().Number));
    }

    private sealed class Not(Expression of) : Expression
    {
        public override Value Get() => Value.Of(!of.Get().IsTrue);
    }

    private sealed class Operation(string op, Expression left, Expression right) : Expression
    {
        public override Value Get()
        {
            var a = left.Get();
            if (op == "and") return Value.Of(a.IsTrue && right.Get().IsTrue);
            if (op == "or") return Value.Of(a.IsTrue || right.Get().IsTrue);
            var b = right.Get();
            switch (op)
            {
                case "=": return Value.Of(Value.Same(a, b));
                case "!=": return Value.Of(!Value.Same(a, b));
                case "<": return Value.Of(a.Number < b.Number);
                case "<=": return Value.Of(a.Number <= b.Number);
                case ">": return Value.Of(a.Number > b.Number);
                case ">=": return Value.Of(a.Number >= b.Number);
                case "+" when a.Kind == ValueKind.Text || b.Kind == ValueKind.Text: return Value.Of(a.Text + b.Text);
            }

            if (IsVector(a) || IsVector(b))
            {
                Vector3 v = a.Vector, w = b.Vector;
                var result = op switch { "+" => v + w, "-" => v - w, "*" => v * w, _ => new(Divide(v.X, w.X), Divide(v.Y, w.Y), Divide(v.Z, w.Z)) };
                return a.Kind == ValueKind.Vector2 && b.Kind != ValueKind.Vector3 ? Value.Of(new Vector2(result.X, result.Y)) : Value.Of(result);
            }

            double x = a.Number, y = b.Number;
            var number = op switch { "+" => x + y, "-" => x - y, "*" => x * y, _ => y == 0 ? 0 : x / y };
            return a.Kind == ValueKind.Int && b.Kind == ValueKind.Int && op != "/" ? Value.Of((int)number) : Value.Of(number);
        }

        private static bool IsVector(in Value v) => v.Kind is ValueKind.Vector2 or ValueKind.Vector3 or ValueKind.Color;

        private static float Divide(float a, float b) => b == 0 ? 0 : a / b;
    }

    private sealed class Parser(string text, Func<string, Variable?> find)
    {
        private int position;

        public Expression ParseOr()
        {
            var left = ParseAnd();
            while (Take("or", "|")) left = new Operation("or", left, ParseAnd());
            return left;
        }

        private Expression ParseAnd()
        {
            var left = ParseComparison();
            while (Take("and", "&")) left = new Operation("and", left, ParseComparison());
            return left;
        }

        private Expression ParseComparison()
        {
            var left = ParseSum();
            foreach (var op in (string[])["<=", ">=", "!=", "==", "=", "<", ">"])
                if (Take(op)) return new Operation(op == "==" ? "=" : op, left, ParseSum());
            return left;
        }

        private Expression ParseSum()
        {
            var left = ParseProduct();
            while (true)
            {
                if (Take("+")) left = new Operation("+", left, ParseProduct());
                else if (Take("-")) left = new Operation("-", left, ParseProduct());
                else return left;
            }
        }

        private Expression ParseProduct()
        {
            var left = ParseSingle();
            while (true)
            {
                if (Take("*")) left = new Operation("*", left, ParseSingle());
                else if (Take("/")) left = new Operation("/", left, ParseSingle());
                else return left;
            }
        }

        private Expression ParseSingle()
        {
            if (Take("-")) return new Operation("-", Constant(Value.Of(0)), ParseSingle());
            if (Take("!", "not")) return new Not(ParseSingle());
            if (Take("("))
            {
                var inner = ParseOr();
                Expect(")");
                return inner;
            }

            if (Take("["))
            {
                var x = ParseOr();
                Expect(",");
                var y = ParseOr();
                var z = Take(",") ? ParseOr() : null;
                Expect("]");
                return new Vector(x, y, z);
            }

            Skip();
            var start = position;
            if (position < text.Length && text[position] == '\'')
            {
                var end = text.IndexOf('\'', position + 1);
                if (end < 0) throw Fault("a text without its end");
                position = end + 1;
                return Constant(Value.Of(text[(start + 1)..end]));
            }

            while (position < text.Length && (char.IsLetterOrDigit(text[position]) || text[position] is '_' or '@' or '#' || text[position] == '.' && char.IsDigit(text[start])))
                position++;
            var word = text[start..position];
            if (word == "") throw Fault("a value is missing");
            if (word[0] == '#') return Constant(Value.Of(Color.Parse(word)));
            if (char.IsDigit(word[0]))
            {
                if (int.TryParse(word, CultureInfo.InvariantCulture, out var whole)) return Constant(Value.Of(whole));
                if (double.TryParse(word, CultureInfo.InvariantCulture, out var number)) return Constant(Value.Of(number));
                throw Fault($"'{word}' is no number");
            }

            if (word is "true" or "false") return Constant(Value.Of(word == "true"));
            Expression named = new Named(find(word) ?? throw Fault($"there is no variable '{word}'"));
            foreach (var (part, axis) in (ReadOnlySpan<(string, int)>)[(".x", 0), (".y", 1), (".z", 2)])
                if (Take(part)) return new Part(named, axis);
            return named;
        }

        public void End()
        {
            Skip();
            if (position < text.Length) throw Fault($"'{text[position..]}' is too much");
        }

        private bool Take(params ReadOnlySpan<string> words)
        {
            Skip();
            foreach (var word in words)
            {
                if (string.CompareOrdinal(text, position, word, 0, word.Length) != 0) continue;
                var next = position + word.Length;
                if (char.IsLetter(word[^1]) && next < text.Length && (char.IsLetterOrDigit(text[next]) || text[next] == '_')) continue;
                position = next;
                return true;
            }

            return false;
        }

        private void Expect(string word)
        {
            if (!Take(word)) throw Fault($"'{word}' is missing");
        }

        private void Skip()
        {
            while (position < text.Length && char.IsWhiteSpace(text[position])) position++;
        }

        private FormatException Fault(string message) => new($"\"{text}\": {message}");
    }
}
