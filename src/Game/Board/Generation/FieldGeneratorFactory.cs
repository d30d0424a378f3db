/*
 * Has the container build whichever field generator type the caller names.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Board;

public sealed class FieldGeneratorFactory(Container container)
{
    public T Create<T>() where T : IFieldGenerator => container.Create<T>();
}
