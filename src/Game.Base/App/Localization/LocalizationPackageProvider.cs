using R3;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Platform;

namespace Zarnock.Game.App;

/// <summary>The texts of <see cref="Terms"/>, for those who know languages by their codes.</summary>
sealed class LocalizationPackageProvider(LocalizationStorageModel storage) : ILocalizationProvider, IInitializable, IDisposable
{
    readonly ReactiveProperty<string> m_languageCode = new(Language.English.Code);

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
        if (Language.FindByCode(languageCode) is { } language) Terms.CurrentLanguage = language.Name;
    }

    public string GetTranslation(string key) => Terms.Has(key) ? Terms.GetFormat(key) : "";

    public void Dispose() => Terms.Changed.Remove(Publish);

    void Choose(string chosen)
    {
        Terms.ChooseLanguage(chosen);
        Publish();
    }

    void Publish() => m_languageCode.Value = (Language.Find(Terms.CurrentLanguage) ?? Language.English).Code;
}
