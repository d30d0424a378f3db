/*
 * Ties a path's last property to one owner and animates it there. Capture and Write go through
 * boxes, while a State unboxes only its targets and blends typed values. Retarget and Release
 * merely choose where to go; Apply, called afterwards with a factor, writes to the property.
 */
namespace Halvane;

partial class PropertyPath
{
    sealed class Binding<TOwner, TValue>(
        PropertyPath path, Func<TOwner, TValue> get, Action<TOwner, TValue> set, PropertyValueAdapter<TValue> values) : PropertyBinding
    {
        /// <summary>
        /// Looked up once: when an object on the way is replaced later, this binding still writes
        /// to the old one.
        /// </summary>
        readonly TOwner owner = (TOwner)path.Owner!;

        public override Type ValueType => typeof(TValue);

        public override PropertyValue? Capture() => values.Write(get(owner));
        public override void Write(PropertyValue? value) => set(owner, values.Read(value));
        public override PropertyState CreateState() => new State(this, get(owner));
        public override PropertyState CreateState(PropertyValue? start) => new State(this, values.Read(start));

        sealed class State(Binding<TOwner, TValue> binding, TValue start) : PropertyState
        {
            TValue baseline = start;
            TValue from = start;
            TValue to = start;
            /// <summary>What this state wrote last; the setter may have made something else of it.</summary>
            TValue current = start;
            bool written;

            public override bool Retarget(PropertyValue? value) => Retarget(binding.Values.Read(value));
            public override bool Release() => Retarget(baseline);

            public override void Apply(float factor)
            {
                var value = binding.Values.Lerp(from, to, factor);
                // The first call writes even an unchanged value, since a state made from a given
                // start may differ from what the property holds.
                if (!written || !Same(current, value)) Write(value);
            }

            public override void Restore() => Write(baseline);

            public override void Rebase()
            {
                // On the move the property holds blended values; one taken as baseline would lose
                // the value that Restore leads back to.
                if (!Same(current, baseline) || !Same(to, baseline)) return;
                var value = binding.Read();
                if (!Same(value, baseline)) baseline = from = to = current = value;
            }

            bool Retarget(TValue value)
            {
                if (Same(to, value)) return false;
                // Starts from the last written value, so nothing jumps: from 0 to 10, a factor of
                // 0.5 writes 5; retargeted to 20, the next 0.5 writes 12.5.
                from = current;
                to = value;
                return true;
            }

            void Write(TValue value)
            {
                binding.Write(value);
                current = value;
                written = true;
            }

            static bool Same(TValue a, TValue b) => ValueEquality<TValue>.Same(a, b);
        }

        PropertyValueAdapter<TValue> Values => values;
        TValue Read() => get(owner);
        void Write(TValue value) => set(owner, value);
    }
}
