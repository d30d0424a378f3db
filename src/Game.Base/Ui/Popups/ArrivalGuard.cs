using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

/// <summary>
/// Lies over a popup or a lesson that has come unasked, until the player can have seen it. A tap or a key of that moment was meant for what was
/// there before, and must not answer what has come.
/// </summary>
sealed class ArrivalGuard(PopupStackProvider? popups) : UiComponent, IPointerDownHandler
{
    /// <summary>How long it takes to see what has come: nobody answers it sooner.</summary>
    const double Seconds = 0.5;

    double m_end = Now + Seconds;

    static double Now => GameHost.Current.Time.UnscaledNow;

    /// <summary>As the question about a lost level is by the gift that comes with it.</summary>
    bool IsCovered => this.FindPanelInFront() is { State: PanelState.Showing or PanelState.Show } front
        && front.GetPanelOrder() > Node.FindAbove<AbstractUiPanel>()?.GetPanelOrder();

    /// <param name="popups">Those that would follow, and don't when the player was about to do something.</param>
    public static void PutOver(Node popup, PopupStackProvider? popups = null) => popup.Add(new Node("Guard", rect: UiRect.Fill()) { new TouchArea(), new ArrivalGuard(popups) });

    public static bool IsOver(Node popup) => popup.FindBelow<ArrivalGuard>() is not null;

    public void OnPointerDown(PointerEventData data) => popups?.HasDisturbed = true;

    protected override void OnUpdate()
    {
        if (IsCovered)
        {
            m_end = Now + Seconds;
            return;
        }
        if (InputState.Current.PressWentDown) popups?.HasDisturbed = true;
        if (Now >= m_end) Node.Destroy();
    }
}
