namespace Halvane;

/// <summary>A stored field that announces nothing.</summary>
public sealed class PassiveAccess<TOwner, TValue>(string name, FieldReference<TOwner, TValue> reference) : MemberAccess(default, name)
    where TOwner : class
{
    /// <summary>Callbacks and dictionaries, and what else can't be copied, are shared.</summary>
    internal override void Copy(object source, object target, StateCopyContext context)
    {
        var value = reference((TOwner)source);
        reference((TOwner)target) = StateCopy.IsClosed(value) ? value : StateCopy.CopyAny(value, context);
    }

    internal override bool IsReference => !StateEquality<TValue>.ByValue;

    /// <summary>What a copy has for itself stays its own.</summary>
    internal override void Replay(object source, object target, StateCopyContext context) => Copy(source, target, context);
}
