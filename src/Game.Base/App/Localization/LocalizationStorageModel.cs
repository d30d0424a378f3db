using Zarnock.Game.Save;

namespace Zarnock.Game.App;

[StoredAs("Zarnock.Localization.LocalizationStorageModel")]
public sealed class LocalizationStorageModel : BinaryDataModel<LocalizationStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>The language of the levels. Before the player chose one, it is that of the texts.</summary>
    public string LevelsLanguage => Data.SavedLanguage != "" ? Data.SavedLanguage : Terms.CurrentLanguage;
}
