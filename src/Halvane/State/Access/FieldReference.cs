namespace Halvane;

/// <summary>Hands out an object's field itself, to be read or written in place.</summary>
public delegate ref TValue FieldReference<in TOwner, TValue>(TOwner owner);
