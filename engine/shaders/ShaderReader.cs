/*
 * Parses a shader's text in one forward pass into a ShaderSource, and throws a ShaderException
 * with the current line at the first fault. Word and NextLine do the scanning: Word stops at the
 * end of a line, and only NextLine and Block go beyond it. Read takes the name first, then lets
 * the first word of each line choose a method, which consumes what belongs to it; a word left over
 * is a fault. The position and the line number are the shared state, so code that moves past a
 * line break must count it. GLSL in braces is copied unchecked.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Reads a shader's file: words up to the end of their line, and GLSL in braces.</summary>
ref struct ShaderReader(string text)
{
    static readonly Dictionary<string, int> s_queues = new()
    {
        ["background"] = 1000, ["opaque"] = 2000, ["cutout"] = 2450, ["transparent"] = 3000, ["overlay"] = 4000,
    };

    readonly string _text = text;
    readonly ShaderSource _source = new();
    int _at, _line = 1;

    /// <summary>
    /// Also called alone, to learn a file's name without parsing the rest, so it mustn't depend on
    /// anything that Read does.
    /// </summary>
    public string ReadName()
    {
        // Lets blank lines and comments stand before the name.
        if (!Peek("shader")) NextLine();
        return Word() == "shader" && Word() is { Length: > 0 } name ? name : throw Fault("expected: shader \"Name\"");
    }

    public ShaderSource Read()
    {
        ReadName();
        while (NextLine())
        {
            // NextLine has made sure that there is a word. One that is no section name begins a
            // property, so a property can't be called keywords, queue, code or pass.
            switch (Word())
            {
                case "keywords": ReadKeywords(); break;
                case "queue": _source.Queue = ReadQueue(); break;
                case "code": _source.Common.Add(Block()); break;
                case "pass": ReadPass(); break;
                case var property: ReadProperty(property!); break;
            }
            if (Word() is { } more) throw Fault($"unexpected \"{more}\"");
        }
        // Shader.IsSupported reads the first pass without checking that there is one.
        if (Array.TrueForAll(_source.Passes, static p => p is null)) throw Fault("expected at least one pass");
        return _source;
    }

    /// <summary>
    /// A keyword's place in the list is its bit in the 64-bit mask of a variant, so the order
    /// matters and the limit must stay below 65. The limit counts the keywords of all such lines
    /// together.
    /// </summary>
    void ReadKeywords()
    {
        while (Word() is { } keyword) _source.Keywords.Add(Identifier(keyword));
        if (_source.Keywords.Count > ShaderSource.MostKeywords)
            throw Fault($"expected at most {ShaderSource.MostKeywords} keywords, found {_source.Keywords.Count}");
    }

    /// <summary>
    /// Takes a plain number, or a name with an optional shift and no blank between:
    /// "transparent+10" gives 3010 and "cutout-50" gives 2400. A number can't be shifted, so
    /// "2000+5" is a fault.
    /// </summary>
    int ReadQueue()
    {
        var word = Word() ?? "";
        var sign = word.IndexOfAny(['+', '-']);
        var shift = 0;
        if (sign > 0 && !int.TryParse(word.AsSpan(sign), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out shift))
            throw Fault($"\"{word}\" is no queue");
        if (s_queues.TryGetValue(sign > 0 ? word[..sign] : word, out var queue)) return queue + shift;
        return int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out queue) ? queue
            : throw Fault($"expected a number or one of {string.Join(", ", s_queues.Keys)}, found \"{word}\"");
    }

    void ReadProperty(string name)
    {
        Identifier(name);
        if (_source.Properties.Exists(p => p.Name == name)) throw Fault($"{name} stands here a second time");
        var type = Word();
        ShaderSource.Kind kind = type switch
        {
            "float" => ShaderSource.Kind.Float,
            "int" => ShaderSource.Kind.Int,
            "vector" => ShaderSource.Kind.Vector,
            "colour" or "color" => ShaderSource.Kind.Color,
            "matrix" => ShaderSource.Kind.Matrix,
            "texture" => ShaderSource.Kind.Texture,
            "vectors" => ShaderSource.Kind.Vectors,
            _ => throw Fault($"{name}: expected float, int, vector, colour, matrix, texture or vectors, found \"{type}\""),
        };
        // Only "vectors" is followed by a count, which must stand before the default values.
        var count = kind == ShaderSource.Kind.Vectors ? (int)Number(Word()) : 1;
        if (count is < 1 or > 1024) throw Fault($"{name}: expected 1 to 1024 vectors, found {count}");
        _source.Properties.Add(new(name, kind, count));
        if (kind == ShaderSource.Kind.Texture) ReadTexture(name);
        else ReadDefault(name, kind, count);
    }

    void ReadTexture(string name)
    {
        var texture = Word();
        if (texture is not null) _source.Defaults.SetTexture(name, texture switch
        {
            "white" => Texture2D.White,
            "black" => Texture2D.Black,
            "dot" => Texture2D.Dot,
            _ => throw Fault($"{name}: expected white, black or dot, found \"{texture}\""),
        });
        // Set even when no texture is named, so that a global placement of the same name doesn't
        // apply.
        _source.Defaults.SetVector(((PropertyId)name).Placement, new(1, 1, 0, 0));
    }

    /// <summary>Reads a property's default value. A property without one takes the global value of its name.</summary>
    void ReadDefault(string name, ShaderSource.Kind kind, int count)
    {
        var numbers = new List<float>();
        while (Word() is { } word) numbers.Add(Number(word));
        // Stores nothing rather than zeros, since zeros in the defaults would hide the global
        // value.
        if (numbers.Count == 0) return;
        var most = kind switch
        {
            ShaderSource.Kind.Float or ShaderSource.Kind.Int => 1,
            ShaderSource.Kind.Matrix => 16,
            _ => 4 * count,
        };
        if (numbers.Count > most) throw Fault($"{name}: expected at most {most} numbers, found {numbers.Count}");
        // A colour without opacity is opaque.
        if (kind == ShaderSource.Kind.Color && numbers.Count == 3) numbers.Add(1);
        // Fills up with zeros to whole vectors: a float has room for one number but is stored as
        // four, so 0.5 becomes 0.5, 0, 0, 0. Two vectors given five numbers get three zeros.
        numbers.AddRange(Enumerable.Repeat(0f, (most + 3) / 4 * 4 - numbers.Count));
        var vectors = numbers.Chunk(4).Select(n => new Vector4(n[0], n[1], n[2], n[3])).ToArray();
        // Files write a matrix row by row; it is stored column by column.
        if (kind == ShaderSource.Kind.Matrix)
            _source.Defaults.SetMatrix(name, MemoryMarshal.Cast<Vector4, Matrix4x4>(vectors)[0].Transpose);
        else _source.Defaults.SetVectors(name, vectors);
    }

    void ReadPass()
    {
        var number = Number(Word());
        // The number is read as a float, so the last test refuses fractions such as 1.5.
        if (number < 0 || number >= ShaderSource.MostPasses || number != (int)number)
            throw Fault($"expected a pass from 0 to {ShaderSource.MostPasses - 1}, found {number}");
        if (_source.Passes[(int)number] is not null) throw Fault($"pass {number} stands here a second time");
        var pass = _source.Passes[(int)number] = new();
        if (Word() != "{") throw Fault("expected {");
        // Settings may share a line or spread over several. A missing word only means the end of
        // the line, while the end of the file before the closing brace is a fault.
        while (true)
        {
            var word = Word();
            if (word == "}") break;
            if (word is not null) ReadSetting(pass, word);
            else if (!NextLine()) throw Fault("the pass has no end");
        }
        // ShaderText.Fragment relies on this. Vertex code may be left out.
        if (pass.Fragment is null) throw Fault($"pass {number} has no fragment code");
    }

    void ReadSetting(ShaderSource.Pass pass, string word)
    {
        switch (word)
        {
            case "blend": pass.State.Blend = Named<Blending>(Word()); break;
            case "cull": pass.State.Cull = Named<Culling>(Word()); break;
            case "depth": ReadDepth(ref pass.State); break;
            case "mask": pass.State.Mask = ReadMask(Word() ?? ""); break;
            // The type comes first, then the name: "carry vec2 uv" stores "vec2 uv".
            case "carry": pass.Carried.Add($"{Identifier(Word())} {Identifier(Word())}"); break;
            case "fragment": pass.Fragment = Block(); break;
            case "vertex":
                if (Peek("places"))
                {
                    pass.PlacesItself = true;
                    Word();
                }
                pass.Vertex = Block();
                break;
            default: throw Fault($"expected blend, cull, depth, mask, carry, vertex or fragment, found \"{word}\"");
        }
    }

    /// <summary>"test" or "no test", "write" or "no write", in any order.</summary>
    void ReadDepth(ref PassState state)
    {
        // "no test write" turns the test off and writing on. The first word that is neither is
        // left for ReadPass, and a setting that isn't mentioned keeps its value.
        while (true)
        {
            var on = !Peek("no");
            if (!on) Word();
            if (Peek("test")) state.DepthTest = on;
            else if (Peek("write")) state.DepthWrite = on;
            else if (on) return;
            else throw Fault("expected test or write");
            Word();
        }
    }

    /// <summary>
    /// Red is 1, green 2, blue 4 and alpha 8, so "rga" gives 11. The word "none" needs its own case
    /// because its letters aren't channels.
    /// </summary>
    byte ReadMask(string channels)
    {
        byte mask = 0;
        foreach (var channel in channels == "none" ? "" : channels)
        {
            var bit = "rgba".IndexOf(channel);
            if (bit < 0) throw Fault($"expected some of rgba or none, found \"{channels}\"");
            mask |= (byte)(1 << bit);
        }
        return mask;
    }

    /// <summary>
    /// Compares names instead of leaving it to Enum.Parse, which would also accept numbers.
    /// </summary>
    T Named<T>(string? word) where T : struct, Enum =>
        Enum.GetNames<T>().FirstOrDefault(n => n.Equals(word, StringComparison.OrdinalIgnoreCase)) is { } name
            ? Enum.Parse<T>(name)
            : throw Fault($"expected one of {string.Join(", ", Enum.GetNames<T>()).ToLowerInvariant()}, found \"{word}\"");

    /// <summary>
    /// Names go into the GLSL unchanged, so only ASCII letters, digits and underscores pass, with
    /// no digit in front.
    /// </summary>
    string Identifier(string? word) =>
        word is { Length: > 0 } && !char.IsAsciiDigit(word[0]) && word.All(static c => char.IsAsciiLetterOrDigit(c) || c == '_') ? word
            : throw Fault($"expected a name, found \"{word}\"");

    /// <summary>
    /// The decimal sign is a point in every culture. A missing word, NaN and numbers too large for
    /// a float are faults.
    /// </summary>
    float Number(string? word) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number
            : throw Fault($"expected a number, found \"{word}\"");

    /// <summary>The text between two matching braces.</summary>
    ShaderSource.Code Block()
    {
        if (Word() != "{") throw Fault("expected {");
        // The text starts right behind the brace, so its first line is the brace's line, which
        // ShaderText passes on to the compiler.
        int start = _at, line = _line, depth = 1;
        for (; _at < _text.Length; _at++)
        {
            switch (_text[_at])
            {
                case '\n': _line++; break;
                case '{': depth++; break;
                // The guard lowers the depth at each closing brace, also when it doesn't end the
                // block. The position ends up behind the last brace.
                case '}' when --depth == 0: return new(_text[start.._at++], line);
                case '/' when _text.AsSpan(_at).StartsWith("//"):
                    // Skips a line comment, so that braces in it don't count. It stops one
                    // character before the line break; the loop then steps onto the break and
                    // counts the line.
                    _at += Math.Max(_text.AsSpan(_at).IndexOf('\n') - 1, 0);
                    break;
            }
        }
        // Reports the line where the code begins instead of the end of the file.
        _line = line;
        throw Fault("the code has no end");
    }

    /// <summary>
    /// Looks at the next word without consuming it; a caller that accepts it must still call Word.
    /// </summary>
    bool Peek(string word)
    {
        var at = _at;
        var line = _line;
        var found = Word() == word;
        _at = at;
        _line = line;
        return found;
    }

    /// <summary>The next word of this line, or null at its end. Commas only separate, and # begins a comment.</summary>
    string? Word()
    {
        while (_at < _text.Length && _text[_at] is ' ' or '\t' or ',' or '\r') _at++;
        // The position stays where it is, so further calls return null as well until NextLine
        // moves on.
        if (_at == _text.Length || _text[_at] is '\n' or '#') return null;
        var start = _at;
        if (_text[_at] == '"')
        {
            // Quoted text may hold blanks, commas, braces and #, but must close on its own line,
            // so the search stops at a line break too.
            _at = _text.IndexOfAny(['"', '\n'], start + 1);
            if (_at < 0 || _text[_at] != '"') throw Fault("the text has no end");
            return _text[(start + 1).._at++];
        }
        // A brace is a word by itself, even without blanks around it: "0{" reads as "0" and "{".
        if (_text[_at] is '{' or '}') return _text[_at++].ToString();
        while (_at < _text.Length && _text[_at] is not (' ' or '\t' or ',' or '\r' or '\n' or '{' or '}' or '#')) _at++;
        return _text[start.._at];
    }

    /// <summary>Advances to the next line that has a word. False at the end of the file.</summary>
    bool NextLine()
    {
        while (true)
        {
            var end = _text.IndexOf('\n', _at);
            if (end < 0) return false;
            _at = end + 1;
            _line++;
            var start = _at;
            // This only tests for a word; the position is then set back, so that the caller reads
            // it.
            if (Word() is null) continue;
            _at = start;
            return true;
        }
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can write throw inside an
    /// expression.
    /// </summary>
    readonly ShaderException Fault(string reason) => new(_line, reason);
}
