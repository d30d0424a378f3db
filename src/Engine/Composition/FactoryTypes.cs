namespace Zarnock.Engine.Composition;

static class FactoryTypes
{
    /// <summary>What a factory makes and what its callers give; null for other classes, and for factories that go about it their own way.</summary>
    public static (Type Product, Type[] Given)? Of(Type type)
    {
        for (var level = type; level is not null; level = level.BaseType)
        {
            if (level.Namespace != typeof(FactoryTypes).Namespace || !level.Name.StartsWith("Factory`", StringComparison.Ordinal)) continue;
            var types = level.GetGenericArguments();
            return type.GetMethod("Create", types[..^1])?.DeclaringType == level ? (types[^1], types[..^1]) : null;
        }
        return null;
    }
}
