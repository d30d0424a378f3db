using Zarnock.Engine;
using Zarnock.Engine.Platform;

namespace Zarnock.Game.Services;

/// <summary>Knows the languages among which the player may choose.</summary>
[Unfinished("there is no choice yet: the game speaks the language of the device")]
public sealed class LocalizationModuleProvider
{
    internal List<LanguageData> m_languageDataList = [];

    public IReadOnlyList<LanguageData> GetListActiveLanguages() => m_languageDataList;
}

/// <param name="NativeLanguageName">As those who speak it call it.</param>
public sealed record LanguageData(SystemLanguage Language, string NativeLanguageName);
