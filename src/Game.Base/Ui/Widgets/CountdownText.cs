/*
 * Shows the time left that a callback supplies, and writes to the label only when the whole second
 * changes. Each update asks TimeLeft, cuts the result to seconds and formats it into a stack
 * buffer.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>A time that runs out, as "4:59:59" or "04:59". It takes no memory as it ticks.</summary>
public sealed class CountdownText(Glyphora label) : UiComponent
{
    /// <summary>
    /// The time is held at 0 or more, so -1 gets the first one written, even 00:00.
    /// </summary>
    int m_shownSeconds = -1;

    public Func<TimeSpan>? TimeLeft { get; set; }

    public static Node Create(float size, Color color, UiRect rect, out CountdownText countdown)
    {
        var node = Kit.Text("", size, out var label, FontWeight.Bold, color, rect).OneLine();
        node.Add(countdown = new(label));
        return node;
    }

    protected override void OnUpdate()
    {
        if (TimeLeft is null) return;
        var seconds = Math.Max((int)TimeLeft().TotalSeconds, 0);
        if (seconds == m_shownSeconds) return;
        m_shownSeconds = seconds;
        Span<char> text = stackalloc char[16];
        var start = 0;
        // 3725 seconds give "1:" and then "02:05"; below an hour start stays 0 and the minutes
        // lead.
        if (seconds >= 3600) text.TryWrite($"{seconds / 3600}:", out start);
        text[start..].TryWrite($"{seconds / 60 % 60:00}:{seconds % 60:00}", out var length);
        label.SetText(text[..(start + length)]);
    }
}
