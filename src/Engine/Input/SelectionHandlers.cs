namespace Zarnock.Engine.Input;

// Components implement these to take part in selection and in navigation by keys.

public interface ISelectHandler
{
    void OnSelect(EventData data);
}

public interface IDeselectHandler
{
    void OnDeselect(EventData data);
}

/// <summary>Called each frame while selected.</summary>
public interface IUpdateSelectedHandler
{
    void OnUpdateSelected(EventData data);
}

public interface IMoveHandler
{
    void OnMove(AxisEventData data);
}

public interface ISubmitHandler
{
    void OnSubmit(EventData data);
}

public interface ICancelHandler
{
    void OnCancel(EventData data);
}
