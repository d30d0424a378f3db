using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Composition;

/// <summary>
/// Makes objects of one class through the container, with some values given by the caller. A class declares its own:
/// <c>class Command(string name) { public sealed class Factory : Factory&lt;string, Command&gt;; }</c>
/// </summary>
public abstract class FactoryBase<T>
{
    [Inject] protected Container Container { get; private set; } = null!;

    [Inject(Optional = true)] TemplateSource? Source { get; set; }

    protected T Make(params object?[] arguments) => Source is null
        ? Container.Create<T>(arguments)
        : (T)(object)Container.Instantiate(Source.Template, Container.Group(Source.Group), arguments);
}

/// <summary>Which template a factory or a pool copies, and where the copies go.</summary>
sealed record TemplateSource(ITemplate Template, string Group);

public class Factory<T> : FactoryBase<T>, IFactory<T>
{
    public virtual T Create() => Make();
}

public class Factory<T1, T> : FactoryBase<T>
{
    public virtual T Create(T1 a) => Make(Argument.Of(a));
}

public class Factory<T1, T2, T> : FactoryBase<T>
{
    public virtual T Create(T1 a, T2 b) => Make(Argument.Of(a), Argument.Of(b));
}

public class Factory<T1, T2, T3, T> : FactoryBase<T>
{
    public virtual T Create(T1 a, T2 b, T3 c) => Make(Argument.Of(a), Argument.Of(b), Argument.Of(c));
}

public class Factory<T1, T2, T3, T4, T> : FactoryBase<T>
{
    public virtual T Create(T1 a, T2 b, T3 c, T4 d) => Make(Argument.Of(a), Argument.Of(b), Argument.Of(c), Argument.Of(d));
}

public class Factory<T1, T2, T3, T4, T5, T> : FactoryBase<T>
{
    public virtual T Create(T1 a, T2 b, T3 c, T4 d, T5 e) =>
        Make(Argument.Of(a), Argument.Of(b), Argument.Of(c), Argument.Of(d), Argument.Of(e));
}
