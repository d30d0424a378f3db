/*
 * Links one node of the menu to the entry it stands for, and turns clicks and toggles on it into
 * calls of run. For a refresh the menu calls Clear, then Present on the controls that get an
 * entry, then ApplyVisibility, which switches the node on or off. Dispose takes back the
 * subscriptions and the interactable state, so the node can be wrapped anew.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>One child of a <see cref="GlyphoraContextMenu"/>, and the entry that it shows.</summary>
sealed class MenuControl : IDisposable
{
    readonly GlyphoraBase? label;
    readonly UnavailableMenuItem whenUnavailable;
    readonly Action<MenuControl> run;
    readonly List<Selectable> selectables;
    readonly Button? button;
    readonly Toggle? toggle;

    public MenuControl(Node root, TextCommand? command, GlyphoraBase? label, UnavailableMenuItem whenUnavailable, Action<MenuControl> run)
    {
        (Root, Command, this.label, this.whenUnavailable, this.run) = (root, command, label, whenUnavailable, run);
        (selectables, button, toggle) = (root.FindAllBelow<Selectable>(inactive: true), root.GetComponent<Button>(), root.GetComponent<Toggle>());
        button?.Clicked += Run;
        toggle?.ValueChanged += OnToggled;
    }

    public Node Root { get; }

    /// <summary>Null for a copy of the model.</summary>
    public TextCommand? Command { get; }

    /// <summary>The index of its entry, or -1.</summary>
    public int Entry { get; private set; } = -1;
    public bool IsInvocable { get; private set; }

    /// <summary>
    /// An entry that can't run shows under Disable and not under Hide; a control with no entry (-1)
    /// shows under neither.
    /// </summary>
    bool IsShown => IsInvocable || Entry >= 0 && whenUnavailable is UnavailableMenuItem.Disable;

    public void Clear() => (Entry, IsInvocable) = (-1, false);

    public void Present(int index, in TextMenuEntry entry)
    {
        (Entry, IsInvocable) = (index, entry.IsEnabled);
        if (!IsShown) return;
        label?.Text = entry.Title;
        // Without notice, because ValueChanged would reach OnToggled and run the command while the
        // menu is only being filled.
        toggle?.SetWithoutNotice(entry.IsActive);
        SetInteractable(IsInvocable);
    }

    /// <returns>Whether it is seen.</returns>
    public bool ApplyVisibility() => EngineObject.Exists(Root) && (Root.ActiveSelf = IsShown);

    /// <summary>Looks as it does under a pointer.</summary>
    public void SetHighlighted(bool isHighlighted)
    {
        var pointer = new PointerEventData(EventSystem.Current) { Delta = Vector2.One };
        foreach (var selectable in selectables)
        {
            if (isHighlighted) selectable.OnPointerEnter(pointer);
            else selectable.OnPointerExit(pointer);
        }
    }

    public void Dispose()
    {
        button?.Clicked -= Run;
        toggle?.ValueChanged -= OnToggled;
        SetInteractable(true);
    }

    void SetInteractable(bool isInteractable)
    {
        // Under Hide a control is seen only when it can run, so its selectables are left as they
        // were set.
        if (whenUnavailable is UnavailableMenuItem.Disable)
            foreach (var selectable in selectables) selectable.IsInteractable = isInteractable;
    }

    void Run() => run(this);
    void OnToggled(bool isOn) => run(this);
}
