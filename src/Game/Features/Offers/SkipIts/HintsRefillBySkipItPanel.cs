using Zarnock.Engine;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

public sealed class HintsRefillBySkipItPanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_adButtonWidget = null!;
    [Wired] internal SkipItButtonWidget m_skipItButtonWidget = null!;
}
