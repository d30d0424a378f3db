namespace Halvane;

[TypeGroup("Field", 4), TypeDescription("Select all text when the field gains focus")]
public sealed class SelectAllOnFocusBehavior : InputBehavior
{
    /// <summary>The press that gave the focus isn't over, and wants to place the caret.</summary>
    bool protectFocusSelection;

    /// <summary>Where it would have placed it. A drag selects from there.</summary>
    int? pressed;

    protected override void OnEnable()
    {
        Editable.Focused += OnFocused;
        Editable.Selectable.SelectionChanging.Subscribe(OnSelectionChanging);
    }

    protected override void OnDisable()
    {
        Editable.Focused -= OnFocused;
        Editable.Selectable.SelectionChanging.Unsubscribe(OnSelectionChanging);
        FinishFocus();
    }

    void OnFocused()
    {
        FinishFocus();
        // An earlier handler may have taken the behavior away.
        if (Owner is null) return;
        Editable.SelectAll();
        protectFocusSelection = Editable.Selection.Length == Editable.CodepointCount;
        if (protectFocusSelection) Editable.FrameTicked += OnFrame;
    }

    void OnSelectionChanging(SelectionChangingArgs change)
    {
        if (!protectFocusSelection) return;
        if (change.UserEvent is SelectionEvents.Pointer or SelectionEvents.Extend)
        {
            // A hand is never quite still: it drags only once it has got to another letter.
            change.Proposed = change.Proposed with { Anchor = pressed ??= change.Proposed.Focus };
            change.Cancel |= change.Proposed.IsCollapsed;
        }
        else change.Cancel |= change.UserEvent is SelectionEvents.Word or SelectionEvents.Line or SelectionEvents.Paragraph;
        if (!change.Cancel) FinishFocus();
    }

    void OnFrame(float deltaTime)
    {
        if (!InputUtils.GetPointerPressed()) FinishFocus();
    }

    void FinishFocus()
    {
        (protectFocusSelection, pressed) = (false, null);
        Owner?.FrameTicked -= OnFrame;
    }
}
