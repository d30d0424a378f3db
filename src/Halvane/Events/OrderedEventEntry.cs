namespace Halvane;

readonly record struct OrderedEventEntry<TDelegate>(TDelegate Callback, int Order) where TDelegate : Delegate;
