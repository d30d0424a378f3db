using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.Events;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Board;

/// <summary>Shows once how a sheet is used. An impatient press ends the demonstration, the next one the panel.</summary>
public sealed class CipherSheetTutorialPanel : BaseEventTutorialPanel
{
    [Wired] internal UIButtonWidget m_closeButton = null!;
    [Wired] internal Func<Sequence> m_demonstration = null!;

    [Inject] readonly IAnalytics m_analytics = null!;

    public override void ShowPanel(bool showInstant)
    {
        Report("tutorial_start_step", "paper_hint_unlock_popup_show");
        base.ShowPanel(showInstant);
        m_demonstration().SetId(this);
        m_closeButton.AddListener(OnCloseButton);
        m_closeButton.ShowWidget();
    }

    public override void HidePanel(bool hideInstant)
    {
        Report("tutorial_complete_step", "paper_hint_unlock_popup_close");
        base.HidePanel(hideInstant);
        m_closeButton.RemoveListener(OnCloseButton);
        Tweens.Kill(this);
    }

    void OnCloseButton()
    {
        if (Tweens.IsPlaying(this))
        {
            Tweens.Kill(this, complete: true);
            return;
        }
        m_closeButton.RemoveListener(OnCloseButton);
        OnClosePanel();
    }

    void Report(string eventName, string step) => m_analytics.CustomEvent(eventName, new() { ["step_number"] = "010", ["step_name"] = step, ["type"] = "paper_hint" });
}

sealed class CipherSheetTutorialPanelTemplate : Template<CipherSheetTutorialPanel>
{
    protected override Node Build(CipherSheetTutorialPanel panel)
    {
        var word = new DemoWord("SEE", 7, 12, 12);
        word.Reset();
        Node[] pairs = [Pair("7=S", -100), Pair("12=E", 100)];
        panel.m_demonstration = () => new Sequence().AppendPause(0.5f)
            .Append(Point(pairs[0])).Join(word.Solve(0))
            .Append(Point(pairs[1])).Join(word.Solve(1)).Join(word.Solve(2));

        var popup = Kit.Popup(panel,
            Kit.Title("play.cipher_sheet"),
            new Node("Place", rect: UiRect.Box(100, 110)) { CipherSheetTemplate.Paper(UiRect.Box(480, 100), pairs) },
            word.Node,
            Kit.Message(out _, "play.cipher_sheet_note"),
            Kit.MainButton("play.got_it", out var button).With(out panel.m_closeButton));
        button.Node.Add(new BackKey(button));
        return popup;

        static Node Pair(string text, float x) => Kit.Text(text, 52, FontWeight.Bold, rect: UiRect.Box(190, 80, x));
        static Sequence Point(Node pair) => new Sequence().Append(pair.ScaleTo(1.3f, 0.2f)).Append(pair.ScaleTo(1, 0.3f));
    }
}
