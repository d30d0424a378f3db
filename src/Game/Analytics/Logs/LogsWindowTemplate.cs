/*
 * Builds the layout of LogsWindow and the rows of its file list. Build puts each control into the
 * window's fields while it creates it; the window itself attaches the clicks and adds a FileRow
 * for each saved file. The writing activity made here is what the window switches in Refresh, and
 * it sets the lamp's colour and which of Start and Stop can be pressed.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Analytics;

sealed class LogsWindowTemplate : Template<LogsWindow>
{
    protected override Node Build(LogsWindow window)
    {
        // Made ahead of the tree, because the callback further down needs it to change the colour.
        var lamp = new Shape { Corners = Corners.Round };
        var root = Kit.Popup(window,
            Kit.Title("Analytics logs"),
            new Node("Status", rect: UiRect.Box(100, 150))
            {
                new Node("Lamp", rect: UiRect.Box(40, 40, anchor: Anchor.Left)) { lamp },
                Kit.Text("", 26, out window.m_statusLabel, color: Kit.SoftInk, rect: UiRect.Fill(left: 64), alignment: HorizontalAlignment.Left),
            },
            Pair(Kit.MainButton, "Start", out window.m_startLogBtn, "Stop", out window.m_stopLogBtn),
            Kit.Box(UiRect.Box(100, 680), Kit.Paper, 32, Kit.ScrollList(UiRect.Fill(left: 24, right: 24), out _, out window.m_scrollContent)),
            Pair(Kit.PlainButton, "Select all", out window.m_selectAllBtn, "Select none", out window.m_deselectAllBtn),
            Pair(Kit.PlainButton, "Share", out window.m_shareBtn, "Delete", out window.m_deleteBtn),
            Kit.TextButton("Close", out window.m_closeBtn));
        // This and the activity come after the tree, since the out parameters fill the buttons'
        // fields only while it is built.
        root.Add(new BackKey(window.m_closeBtn));
        // Start gets its own pair of values, the reverse of the on and off state, so it is blocked
        // while a file is being written.
        root.Add(window.m_writingActivity = new RootActivity(
            new ButtonActivity { m_targetSource = window.m_startLogBtn, m_isInteractable = new(false, true) },
            new ButtonActivity { m_targetSource = window.m_stopLogBtn },
            new CallbackActivity(isWriting => lamp.Color = isWriting ? Kit.Teal : Kit.IdleText)));
        return root.OverLoadingScreen(window);
    }

    /// <summary>Those that are chosen stand out.</summary>
    public static Node FileRow(string name, out Switch toggle)
    {
        // Held in a variable because it is both the row's background and the object that
        // CustomToggleItem ties to the switch.
        var mark = Kit.Box(UiRect.Fill(-12, 6, -12, 6), Kit.PaleSky, 24);
        // The switch must stay a direct child of this node: LogsWindow removes a row by destroying
        // the switch's parent.
        return new("File", rect: UiRect.Box(100, 120))
        {
            mark,
            Kit.Text(name, 26, rect: UiRect.Fill(right: 170), alignment: HorizontalAlignment.Left),
            Kit.Switch(UiRect.Box(150, 84, anchor: Anchor.Right), out toggle),
            new CustomToggleItem { m_targetToggle = toggle, m_targetObject = mark },
        };
    }

    /// <summary>
    /// A delegate type of its own, since Func can't describe an out parameter.
    /// </summary>
    delegate Node MakeButton(string text, out Button button, UiRect? rect);

    /// <summary>
    /// The out parameters go straight through to make, so one call creates two buttons and fills
    /// two of the window's fields.
    /// </summary>
    static Node Pair(MakeButton make, string left, out Button leftButton, string right, out Button rightButton) => new("Buttons", rect: UiRect.Box(100, 130))
    {
        make(left, out leftButton, UiRect.Box(375, 130, anchor: Anchor.Left)),
        make(right, out rightButton, UiRect.Box(375, 130, anchor: Anchor.Right)),
    };
}
