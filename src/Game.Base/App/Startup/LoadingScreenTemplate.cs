/*
 * Builds the loading screen in code and hands its controller the nodes that it shows, hides and
 * updates. Build puts a plain background behind the node from Content, which fills the
 * controller's fields while the tree is put together. Company serves the splash screen too, so a
 * change there alters both.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Ui;

namespace Zarnock.Game.App;

sealed class LoadingScreenTemplate : Template<LoadingScreenController>
{
    protected override Node Build(LoadingScreenController screen)
    {
        // Made before the tree, since Content stores the text of the progress row in its
        // m_loadingText.
        var activity = new GameLoadingActivity();
        // Only the content goes into m_content: IsCovered switches that off, while the
        // controller's own node and the background stay active.
        return new("Loading", rect: UiRect.Fill()) { screen, activity, new Shape { Color = Kit.Paper }, (screen.m_content = Content(screen, activity)) };
    }

    /// <summary>
    /// The failure block starts inactive; AskToRetry shows it in place of the icon and the progress
    /// row, and swaps them back after the click.
    /// </summary>
    static Node Content(LoadingScreenController screen, GameLoadingActivity activity) => new("Content", rect: UiRect.Fill())
    {
        Kit.Landscape(),
        (screen.m_gameNameText = Kit.GameName(UiRect.Box(868, 140, 0, -300, Anchor.Top))),
        (screen.m_gameIcon = Kit.Plate(UiRect.Box(220, 220, 0, -430), Kit.Teal, Kit.TealEdge, 12, 60, Kit.Icon("quote", UiRect.Box(130, 130), Kit.CardColor))),
        (screen.m_progress = new Node("Progress", rect: UiRect.Box(720, 110, 0, -670))
        {
            Kit.Progress(UiRect.Row(28), out screen.m_progressBar),
            Kit.Text("", 40, out activity.m_loadingText, color: Kit.SoftInk, rect: UiRect.Row(60, anchor: 0), alignment: HorizontalAlignment.Left),
            Kit.Text("0%", 40, out screen.m_percent, FontWeight.SemiBold, Kit.SoftInk, UiRect.Row(60, anchor: 0), HorizontalAlignment.Right),
        }),
        (screen.m_failure = new Node("Failure", active: false, rect: UiRect.Box(860, 460, 0, -690))
        {
            Kit.Text("loading.failed", 52, FontWeight.ExtraBold, rect: UiRect.Row(80)),
            Kit.Text("loading.failed.note", 40, color: Kit.SoftInk, rect: UiRect.Row(140, -90)),
            Kit.MainButton("loading.retry", out screen.m_retryButton, UiRect.Box(560, 160, anchor: Anchor.Bottom)),
        }),
        (screen.m_companyLogo = Company()),
    };

    /// <summary>Who made the game.</summary>
    public static Node Company() => new("Company", rect: UiRect.Box(360, 70, 0, 110, Anchor.Bottom))
    {
        Kit.Icon("quill", UiRect.Box(56, 56, 40, anchor: Anchor.Left), Kit.SoftInk),
        Kit.Text("Quillmere", 38, FontWeight.SemiBold, Kit.SoftInk, UiRect.Fill(left: 80)),
    };
}
