using R3;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>The texts of <see cref="Terms"/>, for those who know languages by their codes.</summary>
sealed class LocalizationPackageProvider(LocalizationStorageModel storage) : ILocalizationProvider, IInitializable, IDisposable
{
    static readonly Dictionary<string, string> s_codes = new()
    {
        ["English"] = "en", ["French"] = "fr", ["German"] = "de", ["Portuguese"] = "pt", ["Russian"] = "ru", ["Spanish"] = "es",
    };

    readonly ReactiveProperty<string> m_languageCode = new(s_codes["English"]);

    public ReadOnlyReactiveProperty<string> LanguageCode => m_languageCode;

    /// <summary>Before the saves are open: the loading screen may have to say that they can't be.</summary>
    void IInitializable.Initialize()
    {
        Terms.Changed.Add(Publish);
        Choose(Preferences.GetString(Terms.SavedLanguageKey));
    }

    public Task Initialize(CancellationToken token = default)
    {
        Choose(storage.Data.SavedLanguage);
        return Task.CompletedTask;
    }

    public void SetLanguage(string languageCode)
    {
        if (s_codes.FirstOrDefault(code => code.Value == languageCode).Key is { } language) Terms.CurrentLanguage = language;
    }

    public string GetTranslation(string key) => Terms.Find(key) ?? "";

    public void Dispose() => Terms.Changed.Remove(Publish);

    void Choose(string chosen)
    {
        Terms.ChooseLanguage(chosen);
        Publish();
    }

    void Publish() => m_languageCode.Value = s_codes.GetValueOrDefault(Terms.CurrentLanguage, "en");
}
