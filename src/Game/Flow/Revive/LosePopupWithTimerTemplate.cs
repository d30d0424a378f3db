/*
 * Builds the nodes of the timed offer and fills the popup's wired fields along the way, through
 * out parameters and assignments inside the expressions. The parts go to the shared Build of the
 * popup, which sets them around the badge with the stopwatch. Things that replace each other share
 * a slot: question and header in one, the two decline buttons in another.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

sealed class LosePopupWithTimerTemplate : Template<LosePopupWithTimer>
{
    protected override Node Build(LosePopupWithTimer popup)
    {
        var badge = Kit.Badge("cross-bold", Kit.Coral);
        badge.Add(Stopwatch(popup));
        popup.m_sessionBoosters = SessionBoosterWidget.Create(UiRect.Box(0, 96, 0, -180, Anchor.Top), isInLevel: true);
        // Stays hidden until the popup turns it on at the end of the countdown.
        popup.m_sessionBoosters.ActiveSelf = false;
        var root = popup.Build(badge,
        [
            new Node("Title", rect: UiRect.Box(100, 90))
            {
                popup.BuildHeader(UiRect.Fill()), Kit.Text("revive.go_on", 64, out popup.m_popupQuestionSource, FontWeight.ExtraBold).OneLine(),
            },
            .. popup.BuildStakes(),
            popup.m_priceRoot = OutOfMistakesTemplates.Note(),
            .. popup.BuildOffers(),
            new Node("Decline", rect: UiRect.Box(100, 150))
            {
                RevivePopup.BuildDecline(out popup.m_sureButton, out popup.m_sureButtonFadeGroup, UiRect.Fill()),
                RevivePopup.BuildDecline(out popup.m_giveUpButton, out popup.m_giveUpFadeGroup, UiRect.Fill()),
            },
            Kit.TextButton("play.leave_to_menu", out _).With(out popup.m_closeButton),
        ]);
        // Goes on the root itself instead of among the parts, and is placed by its own box below
        // the top edge.
        root.Add(popup.m_sessionBoosters);
        return root;
    }

    /// <summary>It lies over the badge.</summary>
    static Node Stopwatch(LosePopupWithTimer popup)
    {
        // Transparent at first; each tick fades it from 0.4 while it grows.
        var wave = Disc(240, Kit.Coral.WithAlpha(0));
        popup.m_waveSource = wave.GetComponent<Graphic>()!;
        popup.m_timerProgressSource = new Image(Resources.Load<Sprite>("dot"))
        {
            Color = Kit.Coral, Type = ImageType.Filled, FillMethod = FillMethod.Radial360, FillOrigin = 2, FillsClockwise = false, RaycastTarget = false,
        };
        // The order matters, as later children cover earlier ones. The wave starts at 240, hidden
        // behind the disc of 242, and grows out to 348. The inner disc of 156 leaves a band of
        // 33.5 of the 223 wide progress image to be seen.
        return new("Stopwatch", rect: popup.m_timerRoot = UiRect.Box(240, 240))
        {
            wave,
            new Node("Knob", rect: popup.m_timerKnob = UiRect.Fill()) { Kit.Box(UiRect.Box(64, 50, 0, 122), Kit.Coral, 14) },
            Disc(242, Kit.CardColor),
            Disc(204, Kit.Track),
            new Node("Time", rect: UiRect.Box(223, 223)) { popup.m_timerProgressSource },
            Kit.Box(UiRect.Box(156, 156), Kit.CardColor, Corners.Round, Kit.Text("", 96, out popup.m_timerText, FontWeight.ExtraBold)),
        };

        static Node Disc(float size, Color color) => Kit.Box(UiRect.Box(size, size), color, Corners.Round);
    }
}
