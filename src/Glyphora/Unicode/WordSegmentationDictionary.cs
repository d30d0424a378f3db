using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>The words of one script, compiled for <see cref="DoubleArrayTrie"/>.</summary>
[StateSource]
public sealed partial class WordSegmentationDictionary : DataAsset
{
    const int LeastDataSize = 12;

    [StateProperty] UnicodeScript script;
    [StateProperty] byte[]? trieData;

    /// <summary>Holds the data until some is set.</summary>
    string? file;

    public WordSegmentationDictionary() { }

    /// <summary>The file is read when the first text needs its words: most players never see one.</summary>
    internal WordSegmentationDictionary(UnicodeScript script, string file) => (this.script, this.file) = (script, file);

    public bool IsValid => script > UnicodeScript.Inherited && (file is not null || trieData?.Length >= LeastDataSize);

    internal byte[]? ReadData() => trieData ?? (file is null ? null : File.ReadAllBytes(file));

    public void SetCompiledData(UnicodeScript script, byte[]? trieData)
    {
        Script = script;
        TrieData = trieData;
        file = null; // last: the data must be there whenever a change is told
    }
}
