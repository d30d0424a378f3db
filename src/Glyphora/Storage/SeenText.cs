namespace Halvane;

/// <summary>
/// A text as somebody sees it who looks for a query in it, piece by piece. It has no soft hyphens and no other characters that aren't drawn, an accent is a part of
/// its letter, and a space is a space, whether a line may end there or not. So a match may have another length than the query. Quotation marks, apostrophes and hyphens
/// of a book are found by those on a keyboard.
/// </summary>
sealed class SeenText : IDisposable
{
    readonly bool ignoresCase, isAsWritten;
    readonly int[] wanted, characters;
    readonly TextRange[] places;

    /// <summary>The query where it is nothing but what a keyboard writes; null when it can't be in such a text.</summary>
    readonly string? plain;
    int count;

    public SeenText(ReadOnlySpan<char> query, bool ignoresCase)
    {
        this.ignoresCase = ignoresCase;
        (characters, places) = (ArrayPool<int>.Rent(query.Length + TextBlock.MaxChars), ArrayPool<TextRange>.Rent(query.Length + TextBlock.MaxChars));
        var written = new int[query.Length];
        var length = TextSearch.Decode(query, written);
        // Who looks for nothing but soft hyphens, accents or quotation marks means those.
        isAsWritten = !Array.Exists(written[..length], static one => IsSeenAlone(one) && AsTyped(one) is not ('\'' or '"' or '-'));
        Add(written.AsSpan(0, length), 0);
        wanted = characters[..count];
        count = 0;
        if (Array.TrueForAll(wanted, static one => one < 0x80)) plain = string.Concat(wanted.Select(static one => (char)one));
    }

    /// <summary>So much of a piece may belong to a match that begins or ends in another one.</summary>
    public int Margin => wanted.Length + 1;

    /// <summary>Whether it is known at a glance that a piece holds no match by itself, as most don't.</summary>
    public bool IsAbsentFrom(ReadOnlySpan<char> piece) => System.Text.Ascii.IsValid(piece)
        && (plain is null || piece.IndexOf(plain, ignoresCase ? StringComparison.OrdinalIgnoreCase : StringComparison.Ordinal) < 0);

    /// <summary>What comes next doesn't follow what was added so far.</summary>
    public void Skip() => count = 0;

    /// <summary>Not a space, nor a part of a letter, as an accent is. Nor are the vowels and ends of Korean syllables, which some systems write apart.</summary>
    static bool IsSeenAlone(int character) => !IsUnseen(character)
        && UnicodeData.GetGeneralCategory(character) is not (GeneralCategory.Zs or GeneralCategory.Mn or GeneralCategory.Mc)
        && UnicodeData.Provider.GetLineBreakClass(character) is not (LineBreakClass.JV or LineBreakClass.JT);

    /// <summary>What a keyboard has for it.</summary>
    static int AsTyped(int character) => character switch
    {
        '‘' or '’' or '‚' or '‛' or 'ʼ' => '\'',
        '“' or '”' or '„' or '‟' => '"',
        '\u2010' or '\u2011' => '-',
        _ => character,
    };

    /// <summary>The flag of a region has its name in characters that are nothing by themselves.</summary>
    static bool IsUnseen(int character) => UnicodeData.IsDefaultIgnorable(character) && !UnicodeData.IsTagSequenceCodepoint(character);

    /// <param name="text">The next piece, no longer than a block.</param>
    /// <param name="start">Where it begins.</param>
    public void Add(ReadOnlySpan<int> text, int start)
    {
        for (var i = 0; i < text.Length; i++)
        {
            var (character, place) = (text[i], start + i);
            if (character < 0x80)
            {
                characters[count] = ignoresCase && char.IsAsciiLetterUpper((char)character) ? character | 0x20 : character;
                places[count++] = new(place, 1);
                continue;
            }
            if (character >= UnicodeData.NoBreakSpace && !isAsWritten && !IsSeenAlone(character))
            {
                if (UnicodeData.GetGeneralCategory(character) is GeneralCategory.Zs) character = UnicodeData.Space;
                else if (count > 0 && GlyphoraNative.ComposeCharacter(characters[count - 1], character) is > 0 and var whole)
                {
                    characters[count - 1] = whole;
                    EndLastAt(place + 1);
                    continue;
                }
                else if (IsUnseen(character))
                {
                    // A choice between a sign and an emoji goes with its character.
                    if (count > 0 && UnicodeData.GetGeneralCategory(character) is GeneralCategory.Mn) EndLastAt(place + 1);
                    continue;
                }
            }
            if (!isAsWritten) character = AsTyped(character);
            characters[count] = ignoresCase ? UnicodeData.GetSimpleLowercase(character) : character;
            places[count++] = new(place, 1);
        }

        void EndLastAt(int end) => places[count - 1] = TextRange.Between(places[count - 1].start, end);
    }

    /// <summary>Finds what is complete, and forgets all that can't belong to a later match.</summary>
    public int TakeMatches(Span<TextRange> results, bool isEnd)
    {
        // The last letter may yet get an accent.
        var (found, next, end) = (0, 0, isEnd ? count : Math.Max(0, count - 1));
        while (found < results.Length && characters.AsSpan(next..end).IndexOf(wanted) is >= 0 and var skipped)
        {
            var first = next + skipped;
            next = first + wanted.Length;
            results[found++] = TextRange.Between(places[first].start, places[next - 1].End);
        }
        var kept = Math.Min(count - next, wanted.Length);
        characters.AsSpan(count - kept, kept).CopyTo(characters);
        places.AsSpan(count - kept, kept).CopyTo(places);
        count = kept;
        return found;
    }

    public void Dispose()
    {
        ArrayPool<int>.Return(characters);
        ArrayPool<TextRange>.Return(places);
    }
}
