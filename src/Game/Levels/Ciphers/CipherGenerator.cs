using Zarnock.Engine;

namespace Zarnock.Game.Levels;

/// <summary>Turns a level's text into the symbols of its board. The same text has the same numbers each time.</summary>
public static class CipherGenerator
{
    /// <param name="preRecordedDictionary">Letters, in lower case, that must have a certain number.</param>
    public static List<EncryptedSymbolData> GenerateCellCipher(BaseLevelData level, IReadOnlyDictionary<string, int>? preRecordedDictionary = null)
    {
        try
        {
            if (level.GetTagDataList().Find(tag => tag.Tag == LevelVariant.MultiDigitCipherTag) is not { } tag)
                return new DefaultCipherGenerator(level, preRecordedDictionary).GenerateCipher();
            Log.Info($"[CipherGenerator] На уровень {level.GetLevelId()} добавлено использование многоразрядных шифров (ciphers)");
            return new MultiDigitCipherGenerator(level, preRecordedDictionary, tag).GenerateCipher();
        }
        catch (Exception e)
        {
            Log.Error($"[CipherGenerator] {e}");
            return new DefaultCipherGenerator(level, preRecordedDictionary).GenerateCipher();
        }
    }
}
