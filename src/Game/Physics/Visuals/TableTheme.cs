using Engine.Drawing;

namespace Game.Physics.Visuals;

/// <summary>A look for tables: its materials take the place of those with the same names.</summary>
public sealed class TableTheme : DataAsset
{
    [Field] private Material[] materials = [];

    public IReadOnlyList<Material> Materials => materials;
}

/// <summary>Dresses the table on whose object it stands, once its look is there.</summary>
public sealed class TableThemeSetter : Behaviour
{
    [Field] private TableTheme theme;

    protected override void Begin() => SetTheme(theme, Transform);

    public static void SetTheme(TableTheme theme, Transform dressed)
    {
        if (theme == null) return;
        Dictionary<string, Material> byName = theme.Materials.ToDictionary(material => material.Name);
        foreach (WorldRenderer renderer in dressed.GetComponentsInChildren<WorldRenderer>(true))
            if (renderer.Material != null && byName.TryGetValue(renderer.Material.Name, out Material themed)) renderer.Material = themed;
    }
}
