namespace Zarnock.Engine.Composition;

/// <summary>Wants to know when the container has filled all its members.</summary>
public interface IInjected
{
    void OnInjected();
}
