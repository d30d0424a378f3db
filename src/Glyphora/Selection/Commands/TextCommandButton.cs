using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Has the button or toggle beside it run a command, as in a toolbar. The control can be pressed while the command applies.</summary>
public sealed partial class TextCommandButton : Component
{
    [StateProperty(nameof(Refresh), Owned = true), HideTitle] TextCommand? command;

    /// <summary>Without one, the field that is being edited.</summary>
    [StateProperty(nameof(Rebind))] GlyphoraSelectable? target;

    /// <summary>Null while this isn't enabled.</summary>
    Selectable? control;
    GlyphoraSelectable? boundField;
    GlyphoraEditable? boundEditable;

    public TextCommandButton() => Command = new ToggleStyleCommand();

    public void Run()
    {
        if (TryGetContext(out var context)) command!.Execute(in context);
        Refresh();
    }

    public void Refresh()
    {
        if (control is null) return;
        var applies = control.IsInteractable = TryGetContext(out var context);
        (control as Toggle)?.SetWithoutNotice(applies && command!.IsActive(in context));
    }

    protected override void OnEnabled()
    {
        control = (Selectable?)GetComponent<Button>() ?? GetComponent<Toggle>()
            ?? throw new InvalidOperationException($"The TextCommandButton of \"{Name}\" needs a button or a toggle on the same node.");
        if (GetComponent<FocusGuard>() is null) Node.Add(new FocusGuard());
        (control as Button)?.Clicked += Run;
        (control as Toggle)?.ValueChanged += OnToggled;
        GlyphoraEditable.ActiveEditorChanged += Rebind;
        GlyphoraClipboard.Written += Refresh;
        GameHost.Current.FocusChanged.Add(OnApplicationFocus);
        Rebind();
    }

    protected override void OnDisabled()
    {
        (control as Button)?.Clicked -= Run;
        (control as Toggle)?.ValueChanged -= OnToggled;
        GlyphoraEditable.ActiveEditorChanged -= Rebind;
        GlyphoraClipboard.Written -= Refresh;
        GameHost.Current.FocusChanged.Remove(OnApplicationFocus);
        control = null;
        Bind(null);
    }

    /// <returns>Whether the command applies.</returns>
    bool TryGetContext(out TextCommandContext context)
    {
        context = default;
        return command is not null && boundField is { IsActiveAndEnabled: true } && command.IsApplicable(context = new(boundField));
    }

    void Rebind()
    {
        if (control is null) return;
        Bind(Exists(target) ? target : GlyphoraEditable.ActiveEditor?.GetComponent<GlyphoraSelectable>());
        Refresh();
    }

    void Bind(GlyphoraSelectable? field)
    {
        boundField?.SelectionChanged -= OnSelectionChanged;
        boundField?.AvailabilityChanged -= Rebind;
        boundEditable?.TextChanged -= Refresh;
        boundEditable?.CaretContextChanged -= OnCaretContextChanged;
        boundEditable?.InputSessionConfigurationChanged -= Refresh;
        (boundField, boundEditable) = (field, field?.editingLayer as GlyphoraEditable);
        boundField?.SelectionChanged += OnSelectionChanged;
        boundField?.AvailabilityChanged += Rebind;
        boundEditable?.TextChanged += Refresh;
        boundEditable?.CaretContextChanged += OnCaretContextChanged;
        boundEditable?.InputSessionConfigurationChanged += Refresh;
    }

    void OnToggled(bool isOn) => Run();
    void OnSelectionChanged(SelectionChangedArgs change) => Refresh();
    void OnCaretContextChanged(CaretContext caret) => Refresh();

    /// <summary>Another program may have copied something.</summary>
    void OnApplicationFocus(bool hasFocus)
    {
        if (hasFocus) Refresh();
    }
}
