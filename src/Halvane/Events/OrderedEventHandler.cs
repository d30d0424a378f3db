namespace Halvane;

/// <summary>Sees the context as the handlers before it left it, and may change it for those after it.</summary>
public delegate void OrderedEventHandler<TContext>(ref TContext context) where TContext : struct;
