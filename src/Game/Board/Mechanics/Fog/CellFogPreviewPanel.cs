/*
 * Shows the fog explanation that fits the configured fog type, with the fog storage model behind
 * the shared preview behaviour.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Board;

public sealed class CellFogPreviewPanel : MechanicPreviewPanel
{
    [Inject] readonly CellFogStorageModel m_storageModel = null!;
    [Inject] readonly CellFogRemoteConfig m_config = null!;

    protected override IMechanicPreviewStorageModel StorageModel => m_storageModel;

    public override void ShowPanel(bool showInstant)
    {
        // Chosen at each showing, because the template builds the panel with the note for light
        // fog.
        m_explanation.SetText(Terms.Translate(m_config.RemoteData.FogType == ECellFogType.Hard ? "play.fog_hard_note" : "play.fog_note"));
        base.ShowPanel(showInstant);
    }
}
