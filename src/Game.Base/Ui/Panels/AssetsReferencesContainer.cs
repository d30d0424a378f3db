using Zarnock.Game.App;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Short names by which settings call panels.</summary>
public sealed class AssetsReferencesContainer
{
    public List<AssetReferenceData> AssetReference { get; set; } = [];
}

public sealed class AssetReferenceData
{
    public string AssetId { get; set; } = "";

    /// <summary>The class of the panel.</summary>
    public string PanelReference { get; set; } = "";

    /// <summary>By this the panel is shown.</summary>
    public string PanelGuid => UIPanelsGuidUtils.GetGuidByPanelType(GameTypes.Find<AbstractUiPanel>(PanelReference));
}
