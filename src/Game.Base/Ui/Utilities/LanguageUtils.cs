using Zarnock.Engine.Platform;
using Zarnock.Game.App;

namespace Zarnock.Game.Ui.Utilities;

/// <summary>A text in one language.</summary>
public sealed record TranslateVariant(SystemLanguage Language, string Text);

public static class LanguageUtils
{
    /// <summary>The language of a name like "German"; English for any other.</summary>
    public static SystemLanguage GetSystemLanguageFromLocalizationLanguage(string? language) =>
        Enum.TryParse<SystemLanguage>(language, out var found) && Enum.IsDefined(found) ? found : SystemLanguage.English;

    public static SystemLanguage GetCurrentSystemLanguageFromLocalizationLanguage() => GetSystemLanguageFromLocalizationLanguage(Terms.CurrentLanguage);

    /// <summary>The variant in the player's language, or else the English one.</summary>
    public static TranslateVariant GetCurrentTranslateVariant(IReadOnlyCollection<TranslateVariant> variants)
    {
        var language = GetCurrentSystemLanguageFromLocalizationLanguage();
        return variants.FirstOrDefault(v => v.Language == language) ?? variants.First(v => v.Language == SystemLanguage.English);
    }

    public static string GetCurrentTranslateText(IReadOnlyCollection<TranslateVariant> variants) => GetCurrentTranslateVariant(variants).Text;
}
