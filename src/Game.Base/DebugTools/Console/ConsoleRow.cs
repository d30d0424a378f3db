using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.DebugTools;

/// <summary>A line of the log's list. It shows another message when its own has left the window.</summary>
sealed class ConsoleRow
{
    readonly Node m_node;
    readonly Shape m_ground = new() { Corners = 12 };
    readonly Glyphora m_text;
    ConsoleEntry? m_entry;

    public ConsoleRow(Node list, Action<ConsoleEntry?> select)
    {
        var button = new Button { Transition = ControlTransition.None };
        button.Clicked += () => select(m_entry);
        // Two lines are seen of it.
        var text = new Node("Lines", rect: new() { AnchorMin = new(0, 1 / 16f), AnchorMax = new(1, 15 / 16f), SizeDelta = new(-32, 0) })
        {
            new RectMask(), Kit.Text("", PellorDebugConsole.DefaultFontSize, out m_text, alignment: HorizontalAlignment.Left),
        };
        (m_text.WordWrap, m_text.VerticalAlignment) = (true, VerticalAlignment.Top);
        list.Add(m_node = new("Row", active: false, rect: UiRect.Row(0)) { m_ground, button, text });
    }

    public void Bind(ConsoleEntry? entry, int index, float height, float fontSize, bool isSelected)
    {
        m_node.ActiveSelf = entry is not null;
        if (entry is null) return;
        if (!ReferenceEquals(entry, m_entry)) (m_entry, m_text.Text, m_text.Color) = (entry, entry.Preview, DebugKit.ColorOf(entry.Kind));
        m_text.FontSize = fontSize;
        m_ground.Color = isSelected ? Kit.Sky : index % 2 == 0 ? Kit.CardColor : Color.Clear;
        m_node.Rect!.AnchoredPosition = new(0, -index * height);
        m_node.Rect.SetLength(1, height);
    }
}
