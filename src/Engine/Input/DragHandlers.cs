namespace Zarnock.Engine.Input;

// Components implement these to be dragged, or to have something dropped on them.

/// <summary>A press that may become a drag: the moment to switch off the threshold.</summary>
public interface IPotentialDragHandler
{
    void OnPotentialDrag(PointerEventData data);
}

public interface IBeginDragHandler
{
    void OnBeginDrag(PointerEventData data);
}

public interface IDragHandler
{
    void OnDrag(PointerEventData data);
}

public interface IEndDragHandler
{
    void OnEndDrag(PointerEventData data);
}

public interface IDropHandler
{
    void OnDrop(PointerEventData data);
}
