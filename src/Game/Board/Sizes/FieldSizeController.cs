using Halvane;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Board;

/// <summary>Knows how large the board is to be: as the player chose, if the level and the language allow it.</summary>
public sealed class FieldSizeController(FieldParametersProvider fieldParametersProvider, UserStorageModel userStorageModel)
{
    string m_excludedFieldSizeId = "";

    /// <summary>The player has chosen another size.</summary>
    public event Action? OnFieldSizeChanged;

    List<SymbolsConfig> Sizes => fieldParametersProvider.GetSymbolsConfig();

    public SymbolsConfig GetCurrentConfig() => GetConfig(GetCurrentSizeId()) ?? throw new InvalidOperationException("The settings have no size for boards.");

    /// <summary>The first size when there is none with this id.</summary>
    public SymbolsConfig? GetConfig(string sizeId) => Find(sizeId) ?? Sizes.FirstOrDefault();

    public SymbolsConfig? GetSpecificSymbolsConfig(string sizeId) =>
        fieldParametersProvider.GetSpecificSymbolsConfig().Find(config => config.Id == sizeId);

    public GlyphoraFont? GetGlyphoraFontAssetBySymbolType(SymbolType symbolType) => symbolType == SymbolType.LongWord
        ? fieldParametersProvider.GetLongWordSymbolsFontAsset()
        : fieldParametersProvider.GetDefaultSymbolsFontAsset();

    public string GetCurrentSizeId()
    {
        TryFillDefaultSize();
        var chosen = userStorageModel.Data.FieldSizeId;
        if (GetConfig(chosen) is { } config && IsUsable(config)) return config.Id;

        var replacement = Sizes.Find(IsUsable)?.Id ?? fieldParametersProvider.GetDefaultSymbolsConfigId();
        // What only this level can't show comes back with the next one.
        if (!IsSizeExcluded(chosen)) Store(replacement);
        return replacement;
    }

    /// <summary>Whether the player may choose a size now.</summary>
    public bool IsAvailableSize(string sizeId) => Find(sizeId) is { } config && IsUsable(config);

    public void SelectFieldSize(string id)
    {
        if (id == GetCurrentSizeId()) return;
        Store(id);
        OnFieldSizeChanged?.Invoke();
    }

    public void TryFillDefaultSize()
    {
        if (userStorageModel.Data.FieldSizeId.Length > 0) return;
        var id = fieldParametersProvider.GetDefaultSymbolsConfigId();
        Store(Find(id) is not null ? id : fieldParametersProvider.GetFirstSymbolsConfigId());
    }

    /// <summary>The present level can't be shown at this size.</summary>
    public void ExcludeSize(string fieldSizeId) => m_excludedFieldSizeId = fieldSizeId;

    public void ResetExcludedSize() => m_excludedFieldSizeId = "";

    public bool IsSizeExcluded(string sizeId) => m_excludedFieldSizeId == sizeId;

    SymbolsConfig? Find(string sizeId) => Sizes.Find(config => config.Id == sizeId);

    bool IsUsable(SymbolsConfig config) =>
        !IsSizeExcluded(config.Id) && config.AvailableLanguages.Contains(LanguageUtils.GetCurrentSystemLanguageFromLocalizationLanguage());

    void Store(string id)
    {
        userStorageModel.Data.FieldSizeId = id;
        userStorageModel.Save();
    }
}
