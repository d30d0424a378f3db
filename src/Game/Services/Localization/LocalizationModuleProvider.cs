using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Knows the languages among which the player may choose, and where their tables lie.</summary>
public sealed class LocalizationModuleProvider(LocalizationModuleConfig config, LocalizationStorageModel storage)
{
    string File => config.m_fileName + config.m_fileFormat;

    /// <summary>Those of the settings that the game has texts in.</summary>
    public List<LanguageData> GetListActiveLanguages() => config.m_languageDataList.FindAll(data => Terms.Languages.Contains(data.Language.ToString()));

    /// <summary>Empty for one that the settings don't name.</summary>
    public string GetNativeLanguageName(SystemLanguage language) => config.m_languageDataList.Find(data => data.Language == language)?.NativeLanguageName ?? "";

    public IReadOnlyList<LocalizationItemData> GetLocalizationItemDataList() => config.m_localizationItemDataList;
    public IReadOnlyList<LocalizationLocalData> GetLocalLocalizationFiles() => config.m_localLocalizationFilesList;

    public string GetRemoteFilePath(LocalizationItemData item) => $"{item.RemotePath}/{item.Version}/{File}";
    public string GetLocalFilePath(LocalizationItemData item, string version) => Path.Combine(GetLocalLoaderFolder(item, version), File);

    /// <summary>Its names come from outside, and the folder of an old version is deleted: they lead nowhere but into "Translations".</summary>
    public string GetLocalLoaderFolder(LocalizationItemData item, string version) =>
        Folders.PathInside(Folders.PathInside(Path.Combine(Folders.Persistent, "Translations"), item.FolderName), version);

    /// <summary>Empty when none was fetched.</summary>
    public string GetLastSavedVersion(LocalizationItemData item) => storage.Data.LastLocalizationVersionDictionary.GetValueOrDefault(item.Id, "");
}
