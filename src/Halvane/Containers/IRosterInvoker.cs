namespace Halvane;

/// <summary>What a dispatch does with each member; a struct, so that dispatching allocates nothing.</summary>
public interface IRosterInvoker<in T>
{
    void Invoke(T member);
}
