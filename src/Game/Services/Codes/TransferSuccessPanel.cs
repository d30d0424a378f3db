using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>The progress has arrived, and is there at the next start: there is no way on but out.</summary>
public sealed class TransferSuccessPanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal Button m_okButton = null!;

    protected override void OnAwake() => m_okButton.Clicked += GameHost.Current.Quit;
}

sealed class TransferSuccessPanelTemplate : Template<TransferSuccessPanel>
{
    protected override Node Build(TransferSuccessPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("check", Kit.Teal),
            Kit.Title("transfer.arrived"),
            Kit.Message(out _, "transfer.arrived_note"),
            Kit.MainButton("transfer.quit", out panel.m_okButton));
        panel.m_layerOrder = Kit.CoverOrder;
        return root;
    }
}
