using System.Globalization;
using System.Text;

namespace Vantor.Client.Wire;

/// <summary>
/// A small, lenient JSON reader. Objects become dictionaries, arrays lists, numbers doubles, and null stays null.
/// It looks at a character only to learn what comes next: the punctuation between values is passed over unseen.
/// </summary>
public static class MiniJson
{
    private const int Deepest = 512;

    /// <summary>Reads the first value of the text; what follows it doesn't matter.</summary>
    public static object? Parse(string text)
    {
        var cursor = new Cursor(text);
        try
        {
            return cursor.ReadValue(0);
        }
        catch (Exception exception) when (exception is IndexOutOfRangeException or ArgumentOutOfRangeException)
        {
            // Players read this of a file that was cut off, or of a server that sent nothing.
            string place = cursor.Section.Length > 0 ? $", in '{cursor.Section}'" : "";
            throw new ArgumentOutOfRangeException($"the JSON text ends too early{place}", exception);
        }
    }

    /// <summary>A member of an object; null when there is none.</summary>
    public static object? Path(object? node, string key) =>
        node is Dictionary<string, object?> members && members.TryGetValue(key, out object? value) ? value : null;

    /// <summary>Walks from a node by member names and list positions; null when the way ends early.</summary>
    public static object? Path(object? node, params ReadOnlySpan<object> path)
    {
        foreach (object step in path)
        {
            node = (node, step) switch
            {
                (Dictionary<string, object?>, string key) => Path(node, key),
                (List<object?> list, int index) when index < list.Count => list[index],
                _ => null,
            };
        }
        return node;
    }

    private ref struct Cursor(string text)
    {
        private readonly string _text = text;
        private int _at;

        /// <summary>The latest member of the whole. One in which a brace is missing swallows all that follow it.</summary>
        public string Section { get; private set; } = "";

        public object? ReadValue(int depth)
        {
            if (depth > Deepest)
                throw new FormatException($"bad JSON at {_at}: nested too deeply");
            SkipSpace();
            switch (_text[_at])
            {
                case '"': return ReadString();
                case '[': return ReadArray(depth);
                case '{': return ReadObject(depth);
            }
            if (Word("true"))
                return true;
            if (Word("false"))
                return false;
            return Word("null") ? null : ReadNumber();
        }

        private void SkipSpace()
        {
            while (char.IsWhiteSpace(_text[_at]))
                _at++;
        }

        private bool Word(string word)
        {
            if (string.CompareOrdinal(_text, _at, word, 0, word.Length) != 0)
                return false;
            _at += word.Length;
            return true;
        }

        private object ReadNumber()
        {
            int start = _at;
            while (_at < _text.Length && "+-0123456789.eE".Contains(_text[_at]))
                _at++;
            if (_at == start)
                throw new FormatException($"bad JSON at {start}");
            ReadOnlySpan<char> digits = _text.AsSpan(start, _at - start);
            return double.TryParse(digits, NumberStyles.Float, CultureInfo.InvariantCulture, out double number)
                ? number : throw new FormatException($"bad JSON at {start}: '{digits}' is no number");
        }

        private string ReadString()
        {
            int start = ++_at;
            while (_text[_at] is not ('"' or '\\'))
                _at++;
            if (_text[_at] == '"')
                return _text[start.._at++];

            var made = new StringBuilder().Append(_text, start, _at - start);
            while (true)
            {
                char next = _text[_at++];
                if (next == '"')
                    return made.ToString();
                made.Append(next == '\\' ? ReadEscape() : next);
            }
        }

        private char ReadEscape()
        {
            char kind = _text[_at++];
            switch (kind)
            {
                case 'b': return '\b';
                case 'f': return '\f';
                case 'n': return '\n';
                case 'r': return '\r';
                case 't': return '\t';
                case 'u':
                    _at += 4;
                    ReadOnlySpan<char> code = _text.AsSpan(_at - 4, 4);
                    return (char)ushort.Parse(code, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);
                default: return kind;
            }
        }

        private Dictionary<string, object?> ReadObject(int depth)
        {
            var members = new Dictionary<string, object?>();
            _at++;
            SkipSpace();
            if (_text[_at] == '}')
            {
                _at++;
                return members;
            }
            do
            {
                SkipSpace();
                string key = ReadString();
                if (depth == 0)
                    Section = key;
                SkipSpace();
                _at++;
                members[key] = ReadValue(depth + 1);
                SkipSpace();
            }
            while (_text[_at++] != '}');
            return members;
        }

        private List<object?> ReadArray(int depth)
        {
            var list = new List<object?>();
            _at++;
            SkipSpace();
            if (_text[_at] == ']')
            {
                _at++;
                return list;
            }
            do
            {
                list.Add(ReadValue(depth + 1));
                SkipSpace();
            }
            while (_text[_at++] != ']');
            return list;
        }
    }
}
