namespace Zarnock.Game.Ui.Panels;

/// <summary>Short names by which settings call panels.</summary>
public sealed class AssetsReferencesContainer
{
    public List<AssetReferenceData> AssetReference { get; set; } = [];
}

public sealed class AssetReferenceData
{
    public string AssetId { get; set; } = "";
    public string PanelGuid { get; set; } = "";
}
