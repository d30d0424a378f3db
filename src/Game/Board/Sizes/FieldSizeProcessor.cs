/*
 * Ties a reaction to the event for a changed board size. Initialize subscribes and Dispose
 * unsubscribes, while subclasses supply the reaction; FieldSizeProcessor answers with a signal.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>Reacts in a level when the player chooses another size.</summary>
public abstract class BaseFieldSizeProcessor(FieldSizeController fieldSizeController) : IInitializable, IDisposable
{
    public virtual void Initialize() => fieldSizeController.OnFieldSizeChanged += ProcessChangeFieldSize;

    /// <summary>
    /// Without this the controller would keep calling a processor whose level has ended.
    /// </summary>
    public virtual void Dispose() => fieldSizeController.OnFieldSizeChanged -= ProcessChangeFieldSize;

    protected abstract void ProcessChangeFieldSize();
}

/// <summary>Has the board built anew.</summary>
public sealed class FieldSizeProcessor(FieldSizeController fieldSizeController, SignalBus signalBus) : BaseFieldSizeProcessor(fieldSizeController)
{
    protected override void ProcessChangeFieldSize() => signalBus.TryFire<FieldSizeChangedSignal>();
}
