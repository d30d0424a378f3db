/*
 * Turns one DebugMember into a line of controls and shows its value in them. The first use of Node
 * runs Build, which picks the controls by the member's type and access; fields of controls it did
 * not make stay null, and Refresh updates just those that are there. Input goes straight to the
 * member, by Invoke, Step, Write or Value, and the used callback follows. Nothing here watches the
 * member, so the owner must call Refresh to show a value that changed elsewhere.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.DebugTools;

/// <summary>A member in the list of cheats: its star, then a button for an action, or a name and what shows and changes its value.</summary>
public sealed class DebugRow(DebugMember member, Action<DebugRow> starPressed, Action used)
{
    Node? m_node, m_fullStar;
    TextField? m_field;
    Switch? m_switch;
    Glyphora? m_value;

    public DebugMember Member => member;

    public bool IsFavorite
    {
        get;
        // Before the node is built there is no star to fill, so the value is just kept, and Build
        // reads it.
        set
        {
            field = value;
            m_fullStar?.ActiveSelf = value;
        }
    }

    /// <summary>Made when it is first needed: most rows are never seen.</summary>
    public Node Node => m_node ??= Build();

    internal Button? Star { get; private set; }

    public void Hide() => m_node?.ActiveSelf = false;

    /// <summary>Shows the value as it is now, but not in a field that is being written in.</summary>
    public void Refresh()
    {
        if (m_node is not { ActiveSelf: true }) return;
        if (m_field is { IsEditing: false }) m_field.Text = member.Text.ReplaceLineEndings(" ");
        // Without notice, else showing the value would raise ValueChanged, write it back and count
        // as use.
        m_switch?.SetWithoutNotice(member.Value is true);
        m_value?.Text = member.Text;
    }

    /// <summary>
    /// The order of the tests matters: bool comes before CanWrite, so a read-only bool gets a
    /// disabled switch and not a text. Of the writable rest, an enum gets a label between two
    /// chevrons, a number a field between minus and plus, and other types a plain field.
    /// </summary>
    Node Build()
    {
        Star = new Button { Transition = ControlTransition.None };
        Star.Clicked += () => starPressed(this);
        m_fullStar = Kit.Icon("star-full", UiRect.Box(40, 40), Kit.Gold);
        m_fullStar.ActiveSelf = IsFavorite;
        var star = new Node("Star", rect: UiRect.Box(60, DebugKit.Line)) { new TouchArea(), Star, Kit.Icon("star", UiRect.Box(40, 40), Kit.Line), m_fullStar }.Lit(20).Sized(60);

        if (member.ValueType is null) return Line(star, Doing(member.Invoke, DebugKit.Key(member.Label, out _)));
        var name = DebugKit.Label(member.Label, out _).Sized();
        if (member.ValueType == typeof(bool)) return Line(star, name, BuildSwitch());
        if (!member.CanWrite) return BuildReadOnly(star, name);

        var value = member.ValueType.IsEnum ? DebugKit.Label("", out m_value, alignment: HorizontalAlignment.Center) : BuildField();
        if (!member.ValueType.IsEnum && !member.IsNumber) return Line(star, name, value.Sized());
        var (back, on) = member.IsNumber ? ("minus", "plus") : ("chevron-left", "chevron-right");
        return Line(star, name,
            Doing(() => member.Step(-1), DebugKit.IconKey(back, out _)), value.Sized(member.IsNumber ? 190 : 250), Doing(() => member.Step(1), DebugKit.IconKey(on, out _)));
    }

    Node Line(params Node[] parts)
    {
        var line = DebugKit.Bar(UiRect.Box(100, DebugKit.Line), parts);
        line.Name = member.Label;
        return line;
    }

    Node Doing(Action action, Node key)
    {
        // The action runs first, so used sees its result; if the action throws, used is not
        // called.
        key.GetComponent<Button>()!.Clicked += action + used;
        return key;
    }

    Node BuildSwitch()
    {
        var node = Kit.Switch(UiRect.Box(150, 84), out m_switch);
        (m_switch.IsInteractable, node.LocalScale) = (member.CanWrite, new(0.8f));
        m_switch.ValueChanged += isOn =>
        {
            member.Value = isOn;
            used();
        };
        return node.Sized(150);
    }

    Node BuildField()
    {
        var node = DebugKit.Field("", out m_field);
        // Drops all but digits, minus and point: "1,5 kg" turns into "15".
        if (member.IsNumber) m_field.Filter = static text => string.Concat(text.Where(c => char.IsAsciiDigit(c) || c is '-' or '.'));
        // The member is written while the text changes, but used waits for the end of editing.
        m_field.Changed += member.Write;
        m_field.EditingEnded += used;
        return node;
    }

    /// <summary>What is only told may be long: the row is as high as it needs.</summary>
    Node BuildReadOnly(Node star, Node name)
    {
        var value = Kit.Message(out m_value, size: DebugKit.FontSize).Sized();
        (m_value.Padding, m_value.HorizontalAlignment) = (default, HorizontalAlignment.Right);
        var line = Line(star, name, value);
        line.Add(new SizeFitter { Height = SizeFit.Preferred });
        return line;
    }
}
