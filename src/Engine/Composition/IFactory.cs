/*
 * Creates a T with no arguments from the caller; MemoryPool grows through it.
 */
namespace Zarnock.Engine.Composition;

public interface IFactory<out T>
{
    T Create();
}
