using Game.Physics;
using Game.Variables;
using Game.Variables.Registration;

namespace Game.Matches;

/// <summary>The table that is played on.</summary>
public sealed class TableVariable : Variable<Table>;

public sealed class RegisterTableVariable : RegisterComponentVariable<Table, TableVariable>;
