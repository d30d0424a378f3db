namespace Halvane;

[TypeGroup("Field", 4), TypeDescription("Select all text when the field gains focus")]
public sealed class SelectAllOnFocusBehavior : InputBehavior
{
    /// <summary>The click that gave the focus is about to place the caret.</summary>
    bool protectFocusSelection;

    protected override void OnEnable()
    {
        Editable.Focused += OnFocused;
        Editable.Selectable.SelectionChanging.Subscribe(OnSelectionChanging);
    }

    protected override void OnDisable()
    {
        Editable.Focused -= OnFocused;
        Editable.Selectable.SelectionChanging.Unsubscribe(OnSelectionChanging);
        FinishFocus(0);
    }

    void OnFocused()
    {
        FinishFocus(0);
        // An earlier handler may have taken the behavior away.
        if (Owner is null) return;
        Editable.SelectAll();
        protectFocusSelection = Editable.Selection.Length == Editable.CodepointCount;
        if (protectFocusSelection) Editable.FrameTicked += FinishFocus;
    }

    void OnSelectionChanging(SelectionChangingArgs change)
    {
        if (!protectFocusSelection) return;
        FinishFocus(0);
        change.Cancel |= change.UserEvent
            is SelectionEvents.Pointer or SelectionEvents.Extend or SelectionEvents.Word or SelectionEvents.Line or SelectionEvents.Paragraph;
    }

    void FinishFocus(float deltaTime)
    {
        protectFocusSelection = false;
        Owner?.FrameTicked -= FinishFocus;
    }
}
