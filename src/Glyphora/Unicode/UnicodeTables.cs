/*
 * Parses one binary blob into lookup tables and answers questions about a code point from them.
 * The constructor does the reading: it checks the signature, takes one offset for each section
 * name, then lets Records jump to a section and decode its count and records. Ranges and Flags
 * build on Records for sections that hold a byte value or mere membership. Afterwards the getters
 * only look up a code point and cast the stored byte, or fall back to a default when no record
 * covers it.
 */
namespace Halvane;

/// <summary>The properties of all characters, as the text algorithms read them. Never changes once read.</summary>
public sealed class UnicodeTables
{
    /// <summary>
    /// The letters stand from the lowest byte up, which makes the number 0x554C5947.
    /// </summary>
    const uint Magic = 'G' | 'Y' << 8 | 'L' << 16 | 'U' << 24;

    /// <summary>
    /// One offset is read for each name, in this order. The names are also the keys that Records
    /// looks up, so a section missing here makes the constructor throw KeyNotFoundException.
    /// </summary>
    static readonly string[] SectionNames =
    [
        "Bidi_Class", "Bidi_Paired_Bracket_Type", "Script", "Line_Break", "Extended_Pictographic", "General_Category", "East_Asian_Width",
        "Grapheme_Cluster_Break", "Indic_Conjunct_Break", "Script_Extensions", "Default_Ignorable_Code_Point", "Emoji_Presentation",
        "Emoji_Modifier_Base", "simple case mapping", "Word_Break",
    ];

    readonly PropertyTable bidiClass, joiningType, joiningGroup, script, lineBreak, generalCategory, eastAsianWidth, graphemeBreak, wordBreak,
        indicConjunctBreak, extendedPictographic, defaultIgnorable, emojiPresentation, emojiModifierBase;
    readonly RangeTable<BracketEntry> brackets;
    readonly RangeTable<CaseMappingEntry> caseMappings;
    readonly RangeTable<ScriptExtensionRecord> scriptExtensions;
    /// <summary>
    /// The script lists of all extension records, end to end; a record holds only its offset and
    /// count into this array.
    /// </summary>
    readonly UnicodeScript[] scriptExtensionPool;

    internal UnicodeTables(byte[] data)
    {
        var blob = new BlobReader(data);
        if (blob.ReadUInt32() != Magic)
            throw new InvalidDataException("UnicodeData.bytes is not in the format this Glyphora version reads (signature mismatch).");
        blob.Skip(4);
        var offsets = new Dictionary<string, uint>();
        foreach (var name in SectionNames) offsets[name] = blob.ReadSectionOffset(name);

        // One section carries three properties at once.
        bidiClass = new(Ranges("Bidi_Class"));
        // The three properties lie side by side in each record, so the section is read again with
        // the value taken one byte further on.
        joiningType = new(Ranges("Bidi_Class", valueAt: 1));
        joiningGroup = new(Ranges("Bidi_Class", valueAt: 2), withPlane: false);
        script = new(Ranges("Script"));
        // Here and for the general category the value for missing code points is named explicitly,
        // where the other tables keep the parameter's default.
        lineBreak = new(Ranges("Line_Break"), missing: (byte)LineBreakClass.XX);
        generalCategory = new(Ranges("General_Category"), missing: (byte)GeneralCategory.Cn);
        eastAsianWidth = new(Ranges("East_Asian_Width"));
        graphemeBreak = new(Ranges("Grapheme_Cluster_Break"));
        wordBreak = new(Ranges("Word_Break"));
        indicConjunctBreak = new(Ranges("Indic_Conjunct_Break"));
        extendedPictographic = new(Flags("Extended_Pictographic"));
        defaultIgnorable = new(Flags("Default_Ignorable_Code_Point"));
        emojiPresentation = new(Flags("Emoji_Presentation"), withPlane: false);
        emojiModifierBase = new(Flags("Emoji_Modifier_Base"), withPlane: false);

        // A record takes 12 bytes: two integers, the type byte and three bytes skipped.
        brackets = new(Records("Bidi_Paired_Bracket_Type", (ref BlobReader blob) =>
        {
            var entry = new BracketEntry(blob.ReadInt32(), blob.ReadInt32(), (BidiPairedBracketType)blob.ReadByte());
            blob.Skip(3);
            return entry;
        }));
        caseMappings = new(Records("simple case mapping", (ref BlobReader blob) =>
            new CaseMappingEntry(blob.ReadInt32(), blob.ReadInt32(), blob.ReadInt32(), blob.ReadInt32())));
        var pool = new List<UnicodeScript>();
        // The reader has a side effect: it appends the scripts of each record to the pool.
        // pool.Count is taken before they are added, so it is the offset of the record's first
        // script.
        scriptExtensions = new(Records("Script_Extensions", (ref BlobReader blob) =>
        {
            var record = new ScriptExtensionRecord(blob.ReadInt32(), blob.ReadInt32(), pool.Count, blob.ReadByte());
            for (var i = 0; i < record.ScriptCount; i++) pool.Add((UnicodeScript)blob.ReadByte());
            // Skips to the next multiple of four, counting the count byte and the scripts. With 1
            // script 2 bytes are used and -2 & 3 skips 2; with 3 scripts 4 are used and nothing is
            // skipped.
            blob.Skip(-(1 + record.ScriptCount) & 3);
            return record;
        }));
        // Must follow the Records call above, which fills the pool.
        scriptExtensionPool = [.. pool];

        // Each record takes 12 bytes whatever valueAt is: 8 for the bounds, then valueAt skipped,
        // one read and 3 - valueAt skipped. valueAt must be 0 to 2.
        PropertyRange[] Ranges(string section, int valueAt = 0) => Records(section, (ref BlobReader blob) =>
        {
            var (first, last) = (blob.ReadInt32(), blob.ReadInt32());
            blob.Skip(valueAt);
            var range = new PropertyRange(first, last, blob.ReadByte());
            blob.Skip(3 - valueAt);
            return range;
        });

        // These records hold bounds only, 8 bytes each. The value 1 marks membership, which the Is
        // methods test as not zero.
        PropertyRange[] Flags(string section) =>
            Records(section, (ref BlobReader blob) => new PropertyRange(blob.ReadInt32(), blob.ReadInt32(), 1));

        T[] Records<T>(string section, RecordReader<T> read)
        {
            // Setting the position each time lets sections be read in any order, and more than
            // once as with Bidi_Class.
            blob.Position = offsets[section];
            var count = blob.ReadUInt32();
            // Grows with what is really there: a damaged count must not reserve memory.
            var records = new List<T>();
            for (var i = 0u; i < count; i++) records.Add(read(ref blob));
            return [.. records];
        }
    }

    /// <summary>
    /// Func cannot take a parameter by reference, which the readers need to move the same blob
    /// forward.
    /// </summary>
    delegate T RecordReader<T>(ref BlobReader blob);

    public BidiClass GetBidiClass(int codePoint) => (BidiClass)bidiClass.Get(codePoint);
    public JoiningType GetJoiningType(int codePoint) => (JoiningType)joiningType.Get(codePoint);
    public JoiningGroup GetJoiningGroup(int codePoint) => (JoiningGroup)joiningGroup.Get(codePoint);
    public UnicodeScript GetScript(int codePoint) => (UnicodeScript)script.Get(codePoint);
    public LineBreakClass GetLineBreakClass(int codePoint) => (LineBreakClass)lineBreak.Get(codePoint);
    public GeneralCategory GetGeneralCategory(int codePoint) => (GeneralCategory)generalCategory.Get(codePoint);
    public EastAsianWidth GetEastAsianWidth(int codePoint) => (EastAsianWidth)eastAsianWidth.Get(codePoint);
    public GraphemeClusterBreak GetGraphemeClusterBreak(int codePoint) => (GraphemeClusterBreak)graphemeBreak.Get(codePoint);
    public WordBreakProperty GetWordBreak(int codePoint) => (WordBreakProperty)wordBreak.Get(codePoint);
    public IndicConjunctBreak GetIndicConjunctBreak(int codePoint) => (IndicConjunctBreak)indicConjunctBreak.Get(codePoint);

    public bool IsExtendedPictographic(int codePoint) => extendedPictographic.Get(codePoint) != 0;
    public bool IsDefaultIgnorable(int codePoint) => defaultIgnorable.Get(codePoint) != 0;
    public bool IsEmojiPresentation(int codePoint) => emojiPresentation.Get(codePoint) != 0;
    public bool IsEmojiModifierBase(int codePoint) => emojiModifierBase.Get(codePoint) != 0;

    /// <summary>
    /// A code point without a mapping is its own result, here and in the two methods below.
    /// </summary>
    public int GetSimpleUppercase(int codePoint) => caseMappings.TryFind(codePoint, out var entry) ? entry.SimpleUppercase : codePoint;
    public int GetSimpleLowercase(int codePoint) => caseMappings.TryFind(codePoint, out var entry) ? entry.SimpleLowercase : codePoint;
    public int GetSimpleTitlecase(int codePoint) => caseMappings.TryFind(codePoint, out var entry) ? entry.SimpleTitlecase : codePoint;

    public BidiPairedBracketType GetPairedBracketType(int codePoint) => brackets.TryFind(codePoint, out var entry) ? entry.BracketType : default;
    public int GetPairedBracket(int codePoint) => brackets.TryFind(codePoint, out var entry) ? entry.PairedCodePoint : codePoint;

    /// <summary>The scripts that a character is used with: at least its own.</summary>
    public UnicodeScript[] GetScriptExtensions(int codePoint) =>
        scriptExtensions.TryFind(codePoint, out var record)
            ? scriptExtensionPool.AsSpan(record.ScriptOffset, record.ScriptCount).ToArray()
            : [GetScript(codePoint)];
}
