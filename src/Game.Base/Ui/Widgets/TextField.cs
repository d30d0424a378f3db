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
        m_editor.RichPaste = false;
        m_editor.InputFilter.Subscribe(FilterEdit);
        m_editor.SuppressNewlines();
        m_editor.Behaviors.Add(m_limit);
        m_editor.EditApplied += OnEdited;
        m_editor.Submitted += _ => Submitted?.Invoke();
        m_editor.Focused += () => ShowState(CurrentState, isInstant: true);
        m_editor.Defocused += OnDefocused;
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
    public void Paste() => m_editor.Paste();

    public void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Middle && CanInteract) m_editor.InsertText(GameHost.Current.Platform.Clipboard.MarkedText, EditReasons.Paste);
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

    void FilterEdit(ref InputEdit edit)
    {
        if (edit.Reason is EditReasons.Paste) edit.text = edit.text?.Trim();
        edit.text = Filter?.Invoke(edit.text ?? "") ?? edit.text;
    }

    void OnEdited(EditShape edit)
    {
        if (!m_isSetting && edit.Removed + edit.Inserted > 0) Changed?.Invoke(Text);
    }

    void OnDefocused(EditingEndReason reason)
    {
        ShowState(CurrentState, isInstant: true);
        EditingEnded?.Invoke();
    }
}
