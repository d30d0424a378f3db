using Newtonsoft.Json;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Play;

/// <summary>Tells whether what was saved of a level still fits it: levels change with new content.</summary>
public sealed class LevelCorrectChecker(SaveLevelsController saveLevelsController)
{
    /// <summary>Whether the player can go on with what was saved. A level that was begun keeps its mask, though new content may have a better one.</summary>
    public bool CanGoOn(SaveLevelData? save, BaseLevelData level) =>
        CheckCorrectSaveData(save, level) || save is not null && level.GetCurrentLevelVariant() is { } variant && TryKeepMask(save, variant);

    /// <summary>Leaves the level at the stage that was saved.</summary>
    public bool CheckCorrectSaveData(SaveLevelData? currentSave, BaseLevelData levelConfig)
    {
        if (currentSave is not { HasData: true } || levelConfig.GetCurrentLevelVariant() is not { } variant) return true;
        if (currentSave.CurrentSublevelIndex < 0 || currentSave.CurrentSublevelIndex >= variant.GetQuoteTextList().Count) return false;
        variant.CurrentSubLevelIndex = currentSave.CurrentSublevelIndex;
        levelConfig.ParseLevel();
        var mask = variant.CurrentTextEncrypted;
        var letters = mask.Replace(" ", "");
        if (currentSave.OriginalText.Count != letters.Length) return false;
        if (currentSave.LevelTextEncrypted.Length > 0)
            return IsSame(currentSave.LevelTextEncrypted, mask) && HasFoundLettersOf(currentSave.OriginalText, letters, variant.CurrentTextOriginal);
        if (!levelConfig.HasTag(CipherSheetController.Tag)) return true;

        // Saved before masks were: letters that moved to the sheet can't be told from those that were found.
        currentSave.LevelTextEncrypted = mask;
        saveLevelsController.SaveLevelData(currentSave);
        return IsSame(GetSavedText(currentSave.OriginalText), letters);
    }

    /// <summary>Whether every letter on the saved board is the right one.</summary>
    public bool CheckCorrectSaveData(SaveLevelData? currentSave, string levelTextOriginal)
    {
        if (currentSave is not { HasData: true }) return true;
        var letters = levelTextOriginal.Replace(" ", "");
        return currentSave.OriginalText.Count == letters.Length
            && currentSave.OriginalText.Index().All(cell => cell.Item.Value.Length == 0 || IsSame(cell.Item.Value, letters[cell.Index].ToString()));
    }

    /// <summary>The saved board, with "#" for each empty cell.</summary>
    public static string GetSavedText(List<CellUserData> cells) =>
        string.Concat(cells.Select(static cell => cell.Value.Length > 0 ? cell.Value : LevelVariant.EncryptedSymbol.ToString()));

    /// <summary>Two sayings may have the same mask, such as those of two languages.</summary>
    static bool HasFoundLettersOf(List<CellUserData> cells, string mask, string text)
    {
        var answers = text.Replace(" ", "");
        return cells.Index().All(cell => mask[cell.Index] != LevelVariant.EncryptedSymbol || cell.Item.Value.Length == 0
            || IsSame(cell.Item.Value, answers[cell.Index].ToString()));
    }

    /// <summary>Only for the same saying, and with the tags that the mask had.</summary>
    bool TryKeepMask(SaveLevelData save, LevelVariant variant)
    {
        var (mask, text) = (save.LevelTextEncrypted, variant.CurrentTextOriginal);
        if (IsSame(mask, variant.CurrentTextEncrypted) || !CheckCorrectSaveData(save, text)) return false;
        if (mask.Length != text.Length || mask.Where((letter, place) => letter != text[place] && letter != LevelVariant.EncryptedSymbol).Any()) return false;
        if (ReadTags(save.TagsText)?.GetValueOrDefault(save.CurrentSublevelIndex) is not { } tags) return false;
        variant.KeepMask(mask, tags);
        return true;
    }

    /// <summary>Null when they can't be read.</summary>
    static Dictionary<int, List<TagParseData>>? ReadTags(string text)
    {
        try
        {
            return JsonConvert.DeserializeObject<Dictionary<int, List<TagParseData>>>(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static bool IsSame(string a, string b) => string.Equals(a, b, StringComparison.InvariantCultureIgnoreCase);
}
