using Zarnock.Engine.Platform;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class LanguageData
{
    public SystemLanguage Language;

    /// <summary>As those who speak it call it.</summary>
    public string NativeLanguageName = "";
}

/// <summary>Which of the game's own tables one on the server is to be compared with.</summary>
public sealed class LocalizationLocalData
{
    public string Id = "";

    /// <summary>Its name in <c>content/translations</c>.</summary>
    public string TextAsset = "";
}

/// <summary>A text in one language, in remote settings.</summary>
public sealed class LocalizedText
{
    public string Language = "", Text = "";
}

public static class LocalizationExtensions
{
    /// <summary>Empty when there is none in that language.</summary>
    public static string GetText(this IEnumerable<LocalizedText>? texts, string language) => texts?.FirstOrDefault(text => text.Language == language)?.Text ?? "";
}

public sealed class LocalizationModuleConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("available_languages_list", typeof(List<LanguageData>))]
    internal List<LanguageData> m_languageDataList = [];

    [RemoteJSONFieldGrowthbook("localization_module_v2_remote_data", typeof(List<LocalizationItemData>))]
    internal List<LocalizationItemData> m_localizationItemDataList = [];

    internal List<LocalizationLocalData> m_localLocalizationFilesList = [];
    internal string m_fileName = "Localization", m_fileFormat = ".txt";
}
