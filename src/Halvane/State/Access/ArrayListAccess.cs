namespace Halvane;

/// <summary>A list member held in an array. Every edit makes a new one: who still holds the old one can go on reading it.</summary>
public sealed class ArrayListAccess<TOwner, T>(StateMember member, string name, FieldReference<TOwner, T[]?> reference)
    : ListAccess<TOwner, T[], T>(member, name, reference) where TOwner : class
{
    private protected override bool EditsInPlace => false;

    private protected override T[] Create(T[] items) => items;
}
