using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Sees to it that the game speaks a language that it has.</summary>
[Unfinished("languages that come or go with the settings; only the first start chooses")]
public sealed class LocalizationChecker(LocalizationStorageModel localizationStorageModel)
{
    /// <summary>The preference that tells the language while the saves are still closed.</summary>
    public const string SavedLanguageKey = "saved_localization_language";

    public void CheckCurrentLocalization()
    {
        var storage = localizationStorageModel.Data;
        if (storage.SavedLanguage == "")
        {
            var system = Device.Current.Language.ToString();
            storage.SavedLanguage = Terms.Languages.Contains(system) ? system : nameof(SystemLanguage.English);
            localizationStorageModel.Save();
        }
        Preferences.SetString(SavedLanguageKey, storage.SavedLanguage);
        Terms.CurrentLanguage = storage.SavedLanguage;
    }
}
