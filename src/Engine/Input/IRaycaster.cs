namespace Zarnock.Engine.Input;

/// <summary>Finds what lies under a pointer. Add it with <see cref="EventSystem.AddRaycaster"/> while it is enabled.</summary>
public interface IRaycaster
{
    /// <summary>Hits of a raycaster with a higher number lie above all others.</summary>
    int SortPriority => 0;

    /// <summary>Decides between raycasters of the same <see cref="SortPriority"/>.</summary>
    int RenderPriority => 0;

    /// <summary>Appends a result for each hit; the event system sorts them.</summary>
    void Raycast(PointerEventData pointer, List<RaycastResult> results);
}
