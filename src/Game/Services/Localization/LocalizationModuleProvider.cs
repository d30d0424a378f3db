using Zarnock.Engine;
using Zarnock.Engine.Platform;

namespace Zarnock.Game.Services;

/// <summary>Knows the languages among which the player may choose.</summary>
[Unfinished("there is no choice yet: the game speaks the language of the device")]
public sealed class LocalizationModuleProvider
{
    internal List<LanguageData> m_languageDataList = [];

    public IReadOnlyList<LanguageData> GetListActiveLanguages() => m_languageDataList;

    public string GetNativeLanguageName(SystemLanguage language) => language switch
    {
        SystemLanguage.English => "English",
        SystemLanguage.French => "Français",
        SystemLanguage.German => "Deutsch",
        SystemLanguage.Portuguese => "Português",
        SystemLanguage.Russian => "Русский",
        SystemLanguage.Spanish => "Español",
        _ => "",
    };
}

/// <param name="NativeLanguageName">As those who speak it call it.</param>
public sealed record LanguageData(SystemLanguage Language, string NativeLanguageName);
