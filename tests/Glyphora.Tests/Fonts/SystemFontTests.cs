/*
 * Checks how a system font is found for a character, from an Android-style font list or from the
 * fonts in given folders, and how long found fonts and their bytes are kept. The constructor
 * points the resolvers at a temporary folder and writes a font list there; tests then ask through
 * Find or through a GlyphoraSystemFont. The settings and caches touched here are static, so state
 * outlives a test unless Dispose puts it back. After a change to the list, the folders or the
 * files, SystemFont.Reset must run before the next question, or an earlier answer may be returned.
 * Some tests patch the bytes of a real font to give it another name or other characters.
 */
using System.Buffers.Binary;
using System.Text;
using Zarnock.Engine.Assets;

namespace Halvane.Tests;

public sealed class SystemFontTests : IDisposable
{
    const int Han = 0x4E00;

    readonly string folder = Directory.CreateTempSubdirectory("fonts").FullName;
    /// <summary>
    /// Field initializers run before the constructor body, so this holds the values from before the
    /// test changed them. Dispose assigns them back in the same order.
    /// </summary>
    readonly (string? Path, string Folder, string Root, IReadOnlyList<string> Fonts) saved =
        (AndroidFontsXmlResolver.FontsXmlPath, AndroidFontsXmlResolver.FontsDir, Folders.Root, SystemFontConfiguration.FontFolders);

    /// <summary>
    /// The list is awkward on purpose: a commented-out family, a DOCTYPE, entities in an alias,
    /// single quotes, spaces around a file name, a missing file, an empty font element and an axis
    /// with an odd tag. Lookups must still work with all of these in it, so removing one weakens
    /// the tests that use the list.
    /// </summary>
    public SystemFontTests()
    {
        Folders.Root = Path.Combine(folder, "player");
        AndroidFontsXmlResolver.FontsDir = Path.GetDirectoryName(TestFonts.Regular)!;
        UseConfiguration("""
            <?xml version="1.0"?>
            <!-- <family name="none"/> -->
            <!DOCTYPE familyset [ <!ENTITY a "b"> ]>
            <familyset>
              <alias name="Plain &amp; &#x42;old" to="sans-serif" weight="700"/>
              <family name="sans-serif">
                <font weight="400" style="normal"> OpenSans-Regular.ttf </font>
                <font weight='700' style="normal">OpenSans-Bold.ttf</font>
                <font weight="300">Missing.ttf</font>
                <font/>
              </family>
              <family lang="el,uk-Cyrl">
                <font weight="500">OpenSans.ttf<axis tag="wght" stylevalue="500"/><axis tag="wd" stylevalue="1"/></font>
              </family>
            </familyset>
            """);
    }

    /// <summary>
    /// Overwrites the same file on each call, so the path alone would not reveal a change; the
    /// Reset makes the next lookup start from the new text.
    /// </summary>
    void UseConfiguration(string xml)
    {
        var path = Path.Combine(folder, "fonts.xml");
        File.WriteAllText(path, xml);
        AndroidFontsXmlResolver.FontsXmlPath = path;
        SystemFont.Reset();
    }

    /// <summary>
    /// Paths are restored before the Reset, so that whatever is looked up next starts from the old
    /// settings. Disabled is cleared here too, because a test that fails halfway may leave it set.
    /// The folder goes last, after the caches have been reset.
    /// </summary>
    public void Dispose()
    {
        (AndroidFontsXmlResolver.FontsXmlPath, AndroidFontsXmlResolver.FontsDir, Folders.Root, SystemFontConfiguration.FontFolders) = saved;
        SystemFont.Disabled = false;
        SystemFont.Reset();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Asks about a single code point outside any batch. Empty family and language and a weight of
    /// 0 leave those wishes open, so a test names just what it is about.
    /// </summary>
    static GlyphoraFont.Core? Find(int character, string family = "", string language = "", int weight = 0) =>
        SystemFont.TryResolveSequence([character], language, weight, false, null, family);

    /// <summary>
    /// With weights 400 and 700 at hand, 600 and 1200 both lead to Bold, and the alias brings its
    /// own 700, which beats the 300 that was asked for. Names and languages ignore case. The
    /// language "uk" matches "uk-Cyrl", but "e" does not match "el", so a mere prefix is not
    /// enough. Where both a known name and a language are given, the name decides.
    /// </summary>
    [Theory]
    [InlineData("sans-serif", "", 0, "OpenSans-Regular")]
    [InlineData("sans-serif", "", 600, "OpenSans-Bold")]
    [InlineData("SANS-SERIF", "", 1200, "OpenSans-Bold")]
    [InlineData("plain & Bold", "", 300, "OpenSans-Bold")]
    [InlineData("unknown", "", 400, "OpenSans-Regular")]
    [InlineData("", "EL", 400, "OpenSans")]
    [InlineData("", "uk", 400, "OpenSans")]
    [InlineData("", "e", 400, "OpenSans-Regular")]
    [InlineData("sans-serif", "el", 400, "OpenSans-Regular")]
    public void The_font_is_that_of_the_name_else_of_the_language_else_the_first(string family, string language, int weight, string expected) =>
        Assert.Equal(expected, Find('A', family, language, weight)?.Name);

    [Fact]
    public void Equal_questions_get_one_font_until_all_is_forgotten()
    {
        var font = Find('A', "sans-serif")!;
        Assert.True(font.isSystemFont);
        Assert.Same(font, Find('A', "Sans-Serif"));
        Assert.Same(font, Find('B'));
        Parallel.For(0, 8, _ => Assert.Same(font, Find('A')));
        Assert.Same(font, SystemFont.Default);

        // The count is read after the earlier lookups, so only the difference matters. Asking
        // twice for a character that no font has adds one entry: a miss is remembered like a hit.
        var requests = SystemFont.MemoryStats.RequestCount;
        Assert.Null(Find(Han));
        Assert.Null(Find(Han));
        Assert.Equal(requests + 1, SystemFont.MemoryStats.RequestCount);

        // The four steps that follow, two switches of Disabled and two resets, must raise Changed
        // three times in total. The test fixes the sum and not which step is silent.
        var changes = 0;
        SystemFont.Changed += Count;
        SystemFont.Disabled = true;
        Assert.Null(SystemFont.Default);
        SystemFont.Disabled = false;
        SystemFont.Reset();
        SystemFont.ResetForReload();
        // The event is static, so the handler is taken off before the assertions, which may throw.
        SystemFont.Changed -= Count;
        Assert.Equal(3, changes);
        Assert.NotSame(font, Find('A'));

        void Count() => changes++;
    }

    /// <summary>
    /// Regular is held through Acquire and bold is not. Lowering the capacity to 0 therefore drops
    /// bold and the remembered requests at once, while regular stays the same object.
    /// </summary>
    [Fact]
    public void Fonts_that_nobody_holds_are_closed_when_there_are_too_many()
    {
        var (regular, bold) = (Find('A')!, Find('A', weight: 700)!);
        SystemFont.Acquire(regular);
        try
        {
            SystemFont.InactiveSourceCapacity = 0;
            Assert.Equal((1, 1, 0), (SystemFont.MemoryStats.SourceCount, SystemFont.MemoryStats.ActiveSourceCount, SystemFont.MemoryStats.RequestCount));
            Assert.Same(regular, Find('A'));
            // A new lookup makes a new bold font, yet the dropped object still answers glyph
            // queries, so code that kept a reference to it can go on using it.
            Assert.NotSame(bold, Find('A', weight: 700));
            Assert.NotEqual(0u, bold.GetGlyphIndexForUnicode('A'));
        }
        finally
        {
            // The capacity is static and would otherwise stay at 0 for the tests that run later.
            SystemFont.InactiveSourceCapacity = 32;
        }
        // Regular was acquired once but is released twice here, in one call. After the trim all
        // the counts are zero, so the surplus release leaves nothing behind.
        SystemFont.Release([regular, regular]);
        SystemFont.TrimUnused();
        Assert.Equal(default, SystemFont.MemoryStats);
    }

    /// <summary>
    /// Within a batch a question is first put off (deferred is true, no font yet), then
    /// ResolvePending answers what has gathered, and the same question asked again gets its font.
    /// Contextual mode needs a batch and throws without one.
    /// </summary>
    [Fact]
    public void A_batch_answers_together_what_was_asked_one_by_one()
    {
        Assert.Throws<InvalidOperationException>(() =>
            SystemFont.TryResolveSequence(['A'], "", 0, false, null, "", 0, SystemFont.ResolutionMode.Contextual, out _));

        using var batch = SystemFont.BeginResolutionBatch();
        var modes = Enum.GetValues<SystemFont.ResolutionMode>();
        foreach (var mode in modes)
            for (var i = 0; i < 3; i++) Assert.True(Ask("AБ\u4E00"[i], i, mode, out _));
        // The nested batch reports nothing to resolve although nine questions are waiting; they
        // are answered through the outer one, and only by its first call.
        using (var inner = SystemFont.BeginResolutionBatch()) Assert.False(inner.ResolvePending());

        Assert.True(batch.ResolvePending());
        Assert.False(batch.ResolvePending());
        foreach (var mode in modes)
        {
            for (var i = 0; i < 3; i++)
            {
                Assert.False(Ask("AБ\u4E00"[i], i, mode, out var font));
                Assert.Equal(i < 2 ? "OpenSans-Regular" : null, font?.Name);
            }
            // Position 7 was not asked before. In contextual mode the position is part of the
            // question, so this is put off anew; in the other modes the earlier answer for 'A'
            // serves.
            Assert.Equal(mode == SystemFont.ResolutionMode.Contextual, Ask('A', 7, mode, out _));
        }
        // The open batch still holds the font it found, so trimming must not remove it.
        SystemFont.TrimUnused();
        Assert.Equal(1, SystemFont.MemoryStats.ActiveSourceCount);

        static bool Ask(int character, int position, SystemFont.ResolutionMode mode, out GlyphoraFont.Core? font)
        {
            font = SystemFont.TryResolveSequence([character], "", 0, false, null, "sans-serif", position, mode, out var deferred);
            return deferred;
        }
    }

    /// <summary>
    /// MatchRuns asks the matcher for runs from left to right and hands each part the run that
    /// contains it whole.
    /// </summary>
    [Fact]
    public void A_matcher_that_answers_in_runs_serves_the_parts_that_lie_within_one()
    {
        // Runs: ab, cdef, g. Parts: a, bc, d, ef, g.
        var matches = new SystemFontSourceMatch[5];
        // The numbers are the borders of the parts in a text of 7 units. Part bc spans 1 to 3 and
        // crosses the border of the runs at 2, so it gets no descriptor and a covered length of 0.
        // Parts d (3 to 4) and ef (4 to 6) both lie in the run from 2 to 6 and share descriptor
        // "2", each with its own length.
        Assert.True(AndroidFontBackend.MatchRuns(7, [0, 1, 3, 4, 6, 7], matches, RunFrom));
        Assert.Equal(["0", null, "2", "2", "6"], matches.Select(match => match.descriptor));
        Assert.Equal([1, 0, 1, 2, 1], matches.Select(match => match.coveredUtf16Length));
        // With 8 units the runs end at 7, where RunFrom returns 0. A matcher that gets no further
        // makes the whole call fail.
        Assert.False(AndroidFontBackend.MatchRuns(8, [0, 8], matches.AsSpan(0, 1), RunFrom));

        static int RunFrom(int start, out SystemFontSourceMatch match)
        {
            match = SystemFontSourceMatch.Of($"{start}", 0, null, 0);
            return start switch { 0 => 2, 2 => 4, 6 => 1, _ => 0 };
        }
    }

    /// <summary>
    /// With FontsXmlPath set to null the fonts come from FontFolders, one of which does not exist
    /// and must do no harm.
    /// </summary>
    [Fact]
    public void The_computers_own_fonts_are_written_down_and_found()
    {
        // Windows does not allow control characters in file names, so the odd file is only made
        // elsewhere. U+0001 cannot be written in XML 1.0 either, which makes such a name hard to
        // list.
        if (!OperatingSystem.IsWindows()) File.Copy(TestFonts.Regular, Path.Combine(folder, "Odd\u0001.ttf"));
        SystemFontConfiguration.FontFolders = [AndroidFontsXmlResolver.FontsDir, folder, Path.Combine(folder, "none")];
        AndroidFontsXmlResolver.FontsXmlPath = null;
        SystemFont.Reset();

        Assert.Equal("OpenSans-Bold", Find('A', "Open Sans", weight: 700)?.Name);
        // No static file has weight 600, so the variable font is taken and set to 600, whereas 700
        // above went to the static Bold.
        var semibold = Find('A', "Open Sans", weight: 600)!;
        Assert.Equal(("OpenSans", 600), (semibold.Name, semibold.DefaultWeight));
        var written = SystemFontConfiguration.Update();
        var time = File.GetLastWriteTimeUtc(written);
        // Tuple elements are evaluated from left to right, so the second Update has run before the
        // time is read. An equal time shows that an unchanged set of fonts is not written again.
        Assert.Equal((written, time), (SystemFontConfiguration.Update(), File.GetLastWriteTimeUtc(written)));

        // What no font has is known without opening any.
        SystemFont.Reset();
        Assert.Null(Find(Han));
        Assert.Equal(0, SystemFontByteCache.GetStats().EntryCount);
    }

    /// <summary>
    /// The three files hold the same letters and differ only in family name, so the name alone
    /// decides the order. The names are as long as "Open Sans", as Renamed needs.
    /// </summary>
    [Fact]
    public void Fonts_like_the_games_letters_help_out_first_and_makeshifts_last()
    {
        var own = Directory.CreateDirectory(Path.Combine(folder, "own")).FullName;
        (SystemFontConfiguration.FontFolders, AndroidFontsXmlResolver.FontsXmlPath) = ([own], null);
        // By their files, they come the other way round.
        foreach (var family in (string[])["Fallback1", "Harbour 2", "Sans Isle"])
            File.WriteAllBytes(Path.Combine(own, $"{family}.ttf"), Renamed(File.ReadAllBytes(TestFonts.Regular), "Open Sans", family));
        // Each round deletes the winner, so the next round shows who comes after it. The byte
        // cache is cleared before the deletion so that it no longer holds the file's data.
        foreach (var expected in (string[])["Sans Isle", "Harbour 2", "Fallback1"])
        {
            SystemFont.Reset();
            Assert.Equal(expected, Find('A')?.Name);
            SystemFontByteCache.Clear();
            File.Delete(Path.Combine(own, $"{expected}.ttf"));
        }
    }

    /// <summary>
    /// Both fonts have the emoji, but in "Harbour 1" it leads to glyph 50, which has no paint, and
    /// in "Harbour 2" to glyph 51, which has one. Having the character is therefore not enough, and
    /// coming first by name does not help.
    /// </summary>
    [Fact]
    public void Emoji_come_from_a_font_whose_colours_can_be_drawn()
    {
        const int grin = 0x1F600;
        const ushort black = 50, red = 51;
        var own = Directory.CreateDirectory(Path.Combine(folder, "own")).FullName;
        var font = PaintedFont.Create(File.ReadAllBytes(TestFonts.Regular), new() { [red] = PaintedFont.Glyph(red, PaintedFont.Solid(0)) });
        foreach (var (name, glyph) in new[] { ("Harbour 1", black), ("Harbour 2", red) })
            File.WriteAllBytes(Path.Combine(own, $"{name}.ttf"), Renamed(PaintedFont.WithCharacters(font, (grin, glyph)), "Open Sans", name));
        (SystemFontConfiguration.FontFolders, AndroidFontsXmlResolver.FontsXmlPath) = ([own], null);
        SystemFont.Reset();
        Assert.Equal("Harbour 2", Find(grin, language: "und-Zsye")?.Name);
    }

    /// <summary>
    /// Each letter of the expected text is the initial of the font that drew that unit; a blank is
    /// the text's own font and line breaks are left out. The danda goes to Bengali B when a Bengali
    /// letter is near, even across a space, although Marks all is listed earlier. After a line
    /// break that neighbour no longer counts and Marks all is used. In the last case only East Asia
    /// has U+65E5, and it draws the characters around it too.
    /// </summary>
    [Theory]
    [InlineData("A\u0964\u0986\u0964 \u0964A", " BBBBB ")]
    [InlineData("\u0986\u0964\n\u0964A", "BBM ")]
    [InlineData("\u3002\u4E00\u65E5\u3002\u4E00", "EEEEE")]
    public void What_scripts_share_is_drawn_by_the_font_of_its_neighbours(string source, string expected)
    {
        // Write puts its fonts into this folder under the bare family name, without an extension,
        // which is also how the list refers to them.
        AndroidFontsXmlResolver.FontsDir = folder;
        var letters = Write("Letters A", "A ");
        Write("Marks all", "\u0964\u3002\u4E00");
        Write("Bengali B", "\u0964\u0986 ");
        Write("East Asia", "\u3002\u4E00\u65E5");
        UseConfiguration("""
            <familyset>
              <family name="Letters A"><font>Letters A</font></family>
              <family name="Marks all"><font>Marks all</font></family>
              <family name="Bengali B"><font>Bengali B</font></family>
              <family name="East Asia" lang="ja"><font>East Asia</font></family>
            </familyset>
            """);
        using var text = new LaidText(GlyphoraFont.CreateFontAsset(letters));
        // Also with what was learnt the first time.
        for (var time = 0; time < 2; time++)
        {
            var runs = text.Lay(source).buffers.shapedRuns.Span.ToArray().Where(run => text.TextOf(run.range) != "\n");
            // The text's own font has no name.
            Assert.Equal(expected, string.Concat(runs.Select(run => new string($"{text.provider.GetFont(run.fontId)!.Name} "[0], run.range.length))));
        }

        byte[] Write(string family, string characters)
        {
            var font = Renamed(WithOnly(characters, File.ReadAllBytes(TestFonts.Regular)), "Open Sans", family);
            File.WriteAllBytes(Path.Combine(folder, family), font);
            return font;
        }
    }

    /// <summary>Replaces the table that leads from characters to glyphs: all get the same one.</summary>
    static byte[] WithOnly(string characters, byte[] font)
    {
        // The first "cmap" in the bytes is taken for the entry in the table directory; the table's
        // offset stands 8 bytes after that tag.
        var entry = font.AsSpan(font.AsSpan().IndexOf("cmap"u8));
        var table = font.AsSpan((int)BinaryPrimitives.ReadUInt32BigEndian(entry[8..]));
        // One subtable, for all of Unicode, and in it a group for each character.
        var count = (uint)characters.Length;
        // The header takes 12 bytes, so the subtable starts at offset 12; it has 16 bytes of its
        // own and 12 for each group. "A " has 2 groups: 40 bytes of subtable, 52 in all, which are
        // the 13 words. Groups must ascend by character, hence Order. The words overwrite the old
        // table in place, so they must not be longer than it.
        uint[] words =
            [1, 0x0003_000A, 12, 0x000C_0000, 16 + 12 * count, 0, count, .. characters.Order().SelectMany(character => (uint[])[character, character, 36])];
        for (var i = 0; i < words.Length; i++) BinaryPrimitives.WriteUInt32BigEndian(table[(4 * i)..], words[i]);
        return font;
    }

    /// <summary>
    /// Changes the given array itself and returns it. Names are found as big-endian UTF-16, and the
    /// new one is written over the old, so both must have the same length: a shorter one would
    /// leave the old ending, a longer one would overwrite what follows.
    /// </summary>
    static byte[] Renamed(byte[] font, string from, string to)
    {
        var (before, after) = (Encoding.BigEndianUnicode.GetBytes(from), Encoding.BigEndianUnicode.GetBytes(to));
        for (int at, start = 0; (at = font.AsSpan(start).IndexOf(before)) >= 0; start += at + after.Length) after.CopyTo(font, start + at);
        return font;
    }

    [Fact]
    public void Any_font_of_the_computer_can_be_asked_for_by_its_family()
    {
        var own = Directory.CreateDirectory(Path.Combine(folder, "own")).FullName;
        File.WriteAllBytes(Path.Combine(own, "1.ttf"), File.ReadAllBytes(TestFonts.Regular));
        File.WriteAllBytes(Path.Combine(own, "2.ttf"), Renamed(File.ReadAllBytes(TestFonts.Regular), "Open Sans", "Harbour 2"));
        (SystemFontConfiguration.FontFolders, AndroidFontsXmlResolver.FontsXmlPath) = ([own], null);
        SystemFont.Reset();
        // The name must work both from the common settings and from those of the desktop, so each
        // round uses a fresh font with just one of them set.
        foreach (var platform in (GlyphoraSystemFont.FontPlatform[])[GlyphoraSystemFont.FontPlatform.Common, SystemFontCatalog.Desktop])
        {
            var font = new GlyphoraSystemFont();
            font.Enable();
            font.SetConfig(platform, GlyphoraSystemFont.PlatformConfig.Unset with { fontName = "Harbour 2" });
            Assert.Equal(("2.ttf", "Harbour 2"), (Path.GetFileName(font.HasFontData ? font.ResolvedPath : null), font.ResolvedFontName));
            font.DestroyNow();
        }
    }

    /// <summary>
    /// No file is called "a": it is merely the key, and Load makes 100 bytes for it. Eight parallel
    /// requests must share one load, and the pause in Load gives them time to collide.
    /// </summary>
    [Fact]
    public void A_font_file_is_loaded_once_and_stays_open_while_it_is_held()
    {
        SystemFontByteCache.Clear();
        var loads = 0;
        var sources = Enumerable.Range(0, 8).AsParallel().WithDegreeOfParallelism(8).Select(_ => SystemFontByteCache.GetOrAdd("a", Load)).ToArray();
        Assert.Equal((1, 1), (loads, sources.Distinct().Count()));

        // While the entry is retained even an aggressive trim leaves it; once released, it is
        // subject to the budget for inactive bytes.
        SystemFontByteCache.Retain("a", sources[0]);
        SystemFontByteCache.Trim(aggressive: true);
        Assert.Equal(new SystemFontByteCache.Stats(1, 100), SystemFontByteCache.GetStats());
        SystemFontByteCache.Release("a");
        // The limit is inclusive: 100 inactive bytes fit a budget of 100 and are dropped at 99.
        SystemFontByteCache.InactiveByteBudget = 100;
        Assert.Equal(1, SystemFontByteCache.GetStats().EntryCount);
        SystemFontByteCache.InactiveByteBudget = 99;
        Assert.Equal(default, SystemFontByteCache.GetStats());
        SystemFontByteCache.InactiveByteBudget = 64 << 20;

        FontSource Load(string path)
        {
            Interlocked.Increment(ref loads);
            Thread.Sleep(5);
            return new ArrayFontSource(new byte[100]);
        }
    }

    /// <summary>
    /// 'A' is looked up before the scale changes and 'B' only after it; both must report 2, so a
    /// remembered lookup may not keep the old scale.
    /// </summary>
    [Fact]
    public void A_size_set_for_a_system_font_holds_for_letters_that_were_found_before()
    {
        var font = new GlyphoraSystemFont();
        font.Enable();
        using var provider = new GlyphoraFontProvider(font, null);
        Assert.Equal(1, ScaleOf('A'));
        font.FontScale = 2;
        Assert.Equal((2, 2), (ScaleOf('A'), ScaleOf('B')));
        font.DestroyNow();

        float ScaleOf(int character) => provider.GetFont(provider.FindFontForCodepoint(character))!.FontScale;
    }

    [Fact]
    public void A_font_asset_takes_a_named_font_and_what_is_set_for_the_platform_wins()
    {
        var font = new GlyphoraSystemFont();
        font.Enable();
        Assert.Equal("OpenSans-Regular.ttf", Path.GetFileName(font.HasFontData ? font.ResolvedPath : null));

        var face = GlyphoraSystemFont.FaceInfoOverride.Unset with { familyName = "Mine", italicTriState = 1, capLine = 5 };
        font.SetConfig(GlyphoraSystemFont.FontPlatform.Common, GlyphoraSystemFont.PlatformConfig.Unset with
        {
            fontName = SystemFontCatalog.CommonSansSerif, defaultWeight = 700, faceInfo = face, sdfDetailMultiplier = 2, tileSizeOffsetOverride = 1,
        });
        font.SetConfig(GlyphoraSystemFont.FontPlatform.Android, GlyphoraSystemFont.PlatformConfig.Unset with
        {
            faceInfo = GlyphoraSystemFont.FaceInfoOverride.Unset with { capLine = 7 }, sdfDetailMultiplier = 0, tileSizeOffsetOverride = -7,
        });
        font.ParticipatesInNormalization = false;
        var core = font.Runtime!;
        Assert.False(core.ParticipatesInNormalization);
        Assert.Equal(("Mine", true, 7), (core.FaceInfo.familyName, core.FaceInfo.isItalic, core.FaceInfo.capLine));
        Assert.Equal((700, 2, -2), (core.systemWeight, core.SdfDetailMultiplier, core.TileSizeOffset));
        Assert.Equal(("OpenSans-Bold.ttf", "System Sans-Serif"), (Path.GetFileName(font.ResolvedPath), font.ResolvedFontName));

        // A list without families can yield no font. Invalidate makes the font look again instead
        // of keeping the one it had found.
        UseConfiguration("<familyset/>");
        font.Invalidate();
        Assert.Null(font.Runtime);
        Assert.True(font.ResolveFailed);
        font.DestroyNow();
    }

    [Fact]
    public void A_variant_has_the_measures_of_the_font_that_is_found_for_its_source()
    {
        var font = new GlyphoraSystemFont();
        font.Enable();
        var variant = new GlyphoraFontVariant();
        variant.Enable();
        variant.Source = font;
        Assert.Equal(("Regular", 2048), (variant.FaceInfo.styleName, variant.UnitsPerEm));
        // Only the source is changed; the variant is not told, yet must report the new font's
        // measures.
        font.SetConfig(GlyphoraSystemFont.FontPlatform.Common, GlyphoraSystemFont.PlatformConfig.Unset with { defaultWeight = 700 });
        Assert.Equal("Bold", variant.FaceInfo.styleName);
        font.DestroyNow();
    }
}
