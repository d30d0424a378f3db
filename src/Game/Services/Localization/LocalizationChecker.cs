using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Services;

/// <summary>Sees to it that the game speaks a language that it has: the player's choice, or else the device's, or else English.</summary>
public sealed class LocalizationChecker(LocalizationStorageModel storage, LocalizationModuleProvider provider,
    Lazy<SaveLevelsClearAfterChangeLocalizationProcessor> levelSaves) : AbstractWaiter
{
    const string English = nameof(SystemLanguage.English);

    public override int Order => -64;

    public override Task<bool> Execute(CancellationToken token)
    {
        CheckCurrentLocalization();
        return Task.FromResult(true);
    }

    public void CheckCurrentLocalization()
    {
        var (data, active) = (storage.Data, provider.GetListActiveLanguages().ConvertAll(language => language.Language.ToString()));
        var known = data.LastAvailableLanguages;
        if (known.Count == 0) known.AddRange([English, nameof(SystemLanguage.German)]);
        var system = active.Find(name => name == Device.Current.Language.ToString()) ?? English;

        var isGone = !active.Contains(data.SavedLanguage);
        if (isGone) known.Remove(data.SavedLanguage);
        // The device's language is taken once when the game has newly learned it: after that the player's language holds, whatever the device speaks.
        if (isGone || !known.Contains(system)) data.SavedLanguage = system;
        known.AddRange([.. active.Except(known)]);
        storage.Save();
        if (data.LastLanguage != data.SavedLanguage) ChangeTo(data.SavedLanguage);
        else Speak(data.SavedLanguage);
    }

    internal void ChangeTo(string language)
    {
        storage.Data.SavedLanguage = storage.Data.LastLanguage = language;
        storage.Save();
        Speak(language);
        levelSaves.Value.ClearSavesAfterChangeLocalization();
    }

    static void Speak(string language)
    {
        Preferences.SetString(Terms.SavedLanguageKey, language);
        Terms.CurrentLanguage = language;
    }
}

public sealed class ChangeLanguageConfirmController(LocalizationChecker checker, SignalBus signals)
{
    public void ConfirmLanguage(string language)
    {
        checker.ChangeTo(language);
        signals.Fire<LanguageChangedSignal>();
    }
}
