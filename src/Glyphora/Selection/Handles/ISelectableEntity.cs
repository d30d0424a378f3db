using System.Numerics;

namespace Halvane;

// What a selectable shows to a finger can be exchanged. All points and rectangles are pixels of the screen.

/// <summary>Serves one selectable at a time.</summary>
public interface ISelectableEntity
{
    GlyphoraSelectable? Owner { get; }

    void Attach(GlyphoraSelectable owner);
    void Detach();
}

/// <summary>Shows what lies under a finger.</summary>
[StateHierarchy]
public interface IMagnifier : ISelectableEntity
{
    void Show(Vector2 screenPoint);
    void Hide();
    void UpdatePosition(Vector2 screenPoint);
}
