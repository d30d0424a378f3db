namespace Halvane;

/// <summary>A list member held in a <see cref="List{T}"/>, which announces nothing itself.</summary>
public sealed class PlainListAccess<TOwner, T>(StateMember member, string name, FieldReference<TOwner, List<T>?> reference)
    : ListAccess<TOwner, List<T>, T>(member, name, reference) where TOwner : class
{
    private protected override List<T> Create(T[] items) => [.. items];
}
