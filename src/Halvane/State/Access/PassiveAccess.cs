namespace Halvane;

/// <summary>A stored field that announces nothing.</summary>
public sealed class PassiveAccess<TOwner, TValue>(string name, FieldReference<TOwner, TValue> reference) : MemberAccess(default, name)
    where TOwner : class
{
    internal override void Copy(object source, object target, StateCopyContext context) =>
        reference((TOwner)target) = StateCopy.CopyAny(reference((TOwner)source), context);

    internal override bool IsReference => !StateEquality<TValue>.ByValue;

    /// <summary>What a copy has for itself stays its own.</summary>
    internal override void Replay(object source, object target, StateCopyContext context) => Copy(source, target, context);
}
