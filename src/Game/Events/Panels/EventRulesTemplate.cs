using Halvane;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>The rules of an event, each beside its picture. The first time they appear one after another.</summary>
abstract class EventRulesTemplate<T>(params (string Icon, string Text)[] lines) : Template<T> where T : DailyTournamentInfoPanel, new()
{
    const float RuleTime = 0.3f;

    protected override Node Build(T panel)
    {
        var rules = Array.ConvertAll(lines, static line => EventKit.Rule(line.Icon, line.Text, out _, alpha: 0));
        var ok = Kit.MainButton("event.got_it", out var button).With(out panel.m_closeButton);
        ok.Add(new BackKey(button));
        var root = Kit.Popup(panel, [Kit.Title("event.how"), .. Above(panel), .. rules, ok]);
        var appearing = new Clip("rules", (_, clip) =>
        {
            foreach (var rule in rules) clip.Append(rule.GetComponent<CanvasGroup>()!.FadeTo(1, RuleTime));
        });
        root.Add(panel.m_animator = new(new StateGraph().Add("rules", appearing)));
        panel.m_animationDuration = rules.Length * RuleTime;
        return root.AboveEventPanels(panel);
    }

    /// <summary>What stands between the title and the rules.</summary>
    protected virtual Node[] Above(T panel) => [];
}
