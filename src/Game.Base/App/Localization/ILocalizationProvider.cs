using R3;

namespace Zarnock.Game.App;

/// <summary>Texts in the player's language.</summary>
public interface ILocalizationProvider
{
    /// <summary>The current language: "en".</summary>
    ReadOnlyReactiveProperty<string> LanguageCode { get; }

    Task Initialize(CancellationToken token = default);
    void SetLanguage(string languageCode);

    /// <summary>The text of a term; empty when it has none.</summary>
    string GetTranslation(string key);
}
