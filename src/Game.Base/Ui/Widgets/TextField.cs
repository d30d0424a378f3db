using System.Text;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Something to write in: makes the editor on its node a control among the others, with a frame that shows its state.</summary>
public sealed class TextField : Selectable, IUpdateSelectedHandler, IPointerClickHandler
{
    [Wired] internal Shape m_frame = null!;
    internal readonly GlyphoraEditable m_editor = new();

    readonly LengthLimitBehavior m_limit = new() { Unit = TextLengthUnit.Utf16Units };
    bool m_isSetting;

    public TextField()
    {
        m_editor.InputFilter.Subscribe((ref edit) => edit.text = Filter?.Invoke(edit.text ?? "") ?? edit.text);
        m_editor.SuppressNewlines();
        m_editor.Behaviors.Add(m_limit);
        m_editor.EditApplied += OnEdited;
        m_editor.Submitted += _ => Submitted?.Invoke();
        m_editor.Focused += () => ShowState(CurrentState, isInstant: true);
        m_editor.Defocused += OnDefocused;
        m_editor.MediaReceived += OnPasting;
        m_editor.KeyResolver.Subscribe(PasteAlwaysPlain);
    }

    /// <summary>The player has changed the text.</summary>
    public event Action<string>? Changed;

    /// <summary>The player has pressed Enter.</summary>
    public event Action? Submitted;

    /// <summary>The player has left the field.</summary>
    public event Action? EditingEnded;

    /// <summary>0 for no limit.</summary>
    public int MaxLength { get => m_limit.Limit; set => m_limit.Limit = value; }

    /// <summary>Makes of what is typed or pasted what may stand in the field.</summary>
    public Func<string, string>? Filter { get; set; }

    /// <summary>Up and down lead from line to line, not to other controls.</summary>
    public bool HasLines { get; set; }

    public bool IsEditing => m_editor.IsActive;

    /// <summary>Setting it tells nobody.</summary>
    public string Text
    {
        get => m_editor.Text;
        set
        {
            if (Text == value) return;
            m_isSetting = true;
            m_editor.Text = value;
            m_isSetting = false;
        }
    }

    /// <summary>Empties the field as if the player had.</summary>
    public void Clear()
    {
        m_editor.SelectAll();
        m_editor.DeleteSelection();
    }

    /// <summary>Writes what was copied, with spaces between its lines.</summary>
    public void Paste() => Paste(GlyphoraClipboard.GetText());

    public void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Middle && CanInteract) Paste(GameHost.Current.Platform.Clipboard.MarkedText);
    }

    /// <summary>The editor has taken all keys. In one line it has no use for up and down: they lead to other controls.</summary>
    public void OnUpdateSelected(EventData data)
    {
        if (!HasLines && InputState.Current.Navigation is { X: 0, Y: not 0 } && !m_editor.IsComposing) data.Reset();
    }

    protected override void ShowState(ControlState state, bool isInstant)
    {
        m_frame.BorderColor = IsEditing ? Kit.Teal : state == ControlState.Highlighted ? Kit.SoftInk : Kit.Line;
        m_frame.Color = state == ControlState.Disabled ? Kit.UsedUp : Color.White;
        m_editor.ReadOnly = !IsInteractable;
    }

    protected override void OnDisabled()
    {
        m_editor.Defocus();
        base.OnDisabled();
    }

    void Paste(string? text) => m_editor.InsertText(text?.Trim().ReplaceLineEndings(" "), EditReasons.Paste);

    void OnEdited(EditShape edit)
    {
        if (!m_isSetting && edit.Removed + edit.Inserted > 0) Changed?.Invoke(Text);
    }

    void OnPasting(ref MediaContent content)
    {
        if (content.Source is MediaSource.Paste) Paste();
        else if (content.GetData(ClipboardFormat.PlainText) is { } dropped) Paste(Encoding.UTF8.GetString(dropped));
        content.Handled = true;
    }

    /// <summary>The key for plain text does here what the other does: by itself, it would run lines together.</summary>
    static void PasteAlwaysPlain(ref KeyResolve pressed)
    {
        if (InputPlatformKeyMap.Instance.Resolve(pressed.key, pressed.modifiers) is EditAction.PasteAsPlain) pressed.action = EditAction.Paste;
    }

    void OnDefocused(EditingEndReason reason)
    {
        ShowState(CurrentState, isInstant: true);
        EditingEnded?.Invoke();
    }
}
