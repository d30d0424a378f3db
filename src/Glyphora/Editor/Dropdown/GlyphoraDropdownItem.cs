using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>A row in the list of a dropdown.</summary>
public sealed partial class GlyphoraDropdownItem : Component, IPointerEnterHandler, IPointerMoveHandler, ICancelHandler, IUpdateSelectedHandler
{
    [StateProperty(nameof(Refresh))] Glyphora? text;
    [StateProperty(nameof(Refresh))] Image? image;

    GlyphoraDropdown? owner;
    GlyphoraDropdown.OptionData option;
    int index;

    /// <summary>The toggle on this node, which gets one if it has none.</summary>
    public Toggle Toggle => field ??= GetComponent<Toggle>() ?? Node.AddComponent<Toggle>();

    /// <summary>The text as it is shown.</summary>
    internal ReadOnlySpan<char> Label
    {
        get
        {
            if (!Exists(text)) return option.Text;
            text.ReadNow(withLines: false);
            return text.CleanText;
        }
    }

    public void OnPointerEnter(PointerEventData data) => OnPointerMove(data);

    /// <summary>Under a pointer at rest, the list begins with the option that is chosen.</summary>
    public void OnPointerMove(PointerEventData data)
    {
        // By the pointer: for the keys, the list would scroll to the option, and another one would lie under the pointer.
        if (data.Delta != default && owner is not null && Toggle.CanInteract) EventSystem.Current?.Select(Node, data);
    }

    public void OnCancel(EventData data) => owner?.Hide();

    public void OnUpdateSelected(EventData data)
    {
        if (owner?.FollowKeys(index) == true) data.Use();
    }

    internal static void Show(GlyphoraDropdown.OptionData option, Glyphora? text, Image? image)
    {
        if (Exists(text)) text.Text = option.Text;
        if (Exists(image)) (image.Sprite, image.Enabled) = (option.Image, Exists(option.Image));
    }

    internal void Bind(GlyphoraDropdown dropdown, int optionIndex, GlyphoraDropdown.OptionData data, bool isSelected)
    {
        Unbind();
        (owner, index, option) = (dropdown, optionIndex, data);
        Toggle.SetWithoutNotice(isSelected);
        Toggle.ValueChanged += OnToggled;
        Refresh();
    }

    internal void Unbind()
    {
        if (owner is not null) Toggle.ValueChanged -= OnToggled;
        owner = null;
    }

    internal void ValidateTemplate()
    {
        if (!Holds(text) || !Holds(image)) throw new InvalidOperationException("Dropdown item text and image must belong to the item hierarchy.");

        bool Holds(Graphic? part) => part is null || Node.FindAllBelow<Graphic>(inactive: true).Contains(part);
    }

    protected override void OnDestroyed() => Unbind();

    void Refresh()
    {
        if (owner is not null) Show(option, text, image);
    }

    /// <summary>A click on the option that is chosen already chooses it too.</summary>
    void OnToggled(bool isOn)
    {
        Toggle.SetWithoutNotice(true);
        owner?.SelectItem(index);
    }
}
