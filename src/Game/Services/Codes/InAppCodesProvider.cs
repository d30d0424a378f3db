/*
 * Answers no to both kinds of codes, so a caller that asks here first offers neither, and declares
 * two panels that add nothing to their base class.
 */
using Zarnock.Engine;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>Knows which kinds of codes the player can enter.</summary>
[Unfinished("there is no service for codes yet")]
public sealed class InAppCodesProvider
{
    public bool IsPromoCodeAvailable => false;
    public bool IsProgressTransferAvailable => false;
}

[Unfinished("all of it; there is no service for codes yet")]
public sealed class EnterPromoCodePanel : UIPanelAnimated;

[Unfinished("all of it; there is no service for codes yet")]
public sealed class ProgressTransferMenuPanel : UIPanelAnimated;
