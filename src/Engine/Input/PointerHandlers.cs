/*
 * Callbacks for what a pointer does to a node. A tracker passes the same data object with each
 * event, so a handler that needs a value later must copy it; exits come before enters, up before
 * click.
 */
namespace Zarnock.Engine.Input;

// Components implement these to be told of pointers over their node.

public interface IPointerEnterHandler
{
    void OnPointerEnter(PointerEventData data);
}

public interface IPointerExitHandler
{
    void OnPointerExit(PointerEventData data);
}

public interface IPointerMoveHandler
{
    void OnPointerMove(PointerEventData data);
}

public interface IPointerDownHandler
{
    void OnPointerDown(PointerEventData data);
}

public interface IPointerUpHandler
{
    void OnPointerUp(PointerEventData data);
}

public interface IPointerClickHandler
{
    void OnPointerClick(PointerEventData data);
}

public interface IScrollHandler
{
    void OnScroll(PointerEventData data);
}
