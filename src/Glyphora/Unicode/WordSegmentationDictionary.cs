using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>The words of one script, compiled for <see cref="DoubleArrayTrie"/>.</summary>
[StateSource]
public sealed partial class WordSegmentationDictionary : DataAsset
{
    const int LeastDataSize = 12;

    [StateProperty] UnicodeScript script;
    [StateProperty] byte[]? trieData;

    public bool IsValid => script > UnicodeScript.Inherited && trieData?.Length >= LeastDataSize;

    public void SetCompiledData(UnicodeScript script, byte[]? trieData)
    {
        Script = script;
        TrieData = trieData;
    }
}
