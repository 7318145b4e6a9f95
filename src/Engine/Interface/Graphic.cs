using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>An interface element that shows something and that a pointer can hit.</summary>
public abstract class Graphic : InterfaceBehaviour
{
    [Field] private Color color = Color.White;
    [Field(Optional = true)] private Material material;
    [Field] private bool isPointerTarget = true;
    [Field] private bool maskable = true;

    private Mesh mesh;
    private Rectangle meshPlace;
    private bool isMeshStale = true;

    public Color Color
    {
        get => color;
        set
        {
            if (color == value) return;
            color = value;
            SetVerticesDirty();
        }
    }

    /// <summary>How the graphic is shaded, or null for the usual way.</summary>
    public Material Material
    {
        get => material;
        set
        {
            if (ReferenceEquals(material, value)) return;
            material = value;
            SetMaterialDirty();
        }
    }

    /// <summary>Whether presses land here. Otherwise they go through to what lies behind.</summary>
    public bool IsPointerTarget { get => isPointerTarget; set => isPointerTarget = value; }
    /// <summary>Whether masks above cut it off.</summary>
    public bool Maskable { get => maskable; set => maskable = value; }

    /// <summary>The picture that the mesh is drawn with, or null for plain colours.</summary>
    public virtual Texture MainTexture => material == null ? null : material.MainTexture;

    /// <summary>Multiplies what is drawn and leaves <see cref="Color"/> alone. See <see cref="CrossFadeColor"/>.</summary>
    public Color RenderTint { get; set; } = Color.White;

    /// <summary>Moves the render tint to a colour.</summary>
    /// <param name="useAlpha">Whether the alpha moves too.</param>
    public void CrossFadeColor(Color target, float seconds, bool ignoreTimeScale, bool useAlpha)
    {
        if (!useAlpha) target = target.WithAlpha(RenderTint.A);
        TintFade.Start(this, target, seconds, ignoreTimeScale);
    }

    /// <summary>Has the mesh built again before it is next drawn.</summary>
    public void SetVerticesDirty() => isMeshStale = true;

    /// <summary>Has the layout ask again how much room this takes.</summary>
    public void SetLayoutDirty()
    {
        if (IsInitialized && IsActiveAndEnabled) Layout.MarkDirty(UIRect);
    }

    /// <summary>Tells that the material or texture changed.</summary>
    public virtual void SetMaterialDirty() => isMeshStale = true;

    public void SetAllDirty()
    {
        SetLayoutDirty();
        SetVerticesDirty();
        SetMaterialDirty();
    }

    /// <summary>Fills the mesh, in the local units of the rectangle. Called when it is drawn after a change.</summary>
    protected virtual void BuildMesh(Mesh mesh) => mesh.AddQuad(UIRect.Rect, color);

    /// <summary>Called when the rectangle's size or pivot changed, and when it first moves.</summary>
    protected virtual void OnResized()
    {
        if (UIRect.Rect != meshPlace) SetVerticesDirty();
    }

    /// <summary>The room that the graphic asks for in a layout.</summary>
    protected internal virtual Extent Measure(Axis axis) => default;

    /// <summary>Whether a point inside the rectangle, in local units, hits the graphic.</summary>
    protected internal virtual bool IsHit(Vector2 point) => true;

    /// <summary>Draws the graphic; the painter stands in the local units of the rectangle.</summary>
    protected internal virtual void Draw(Painter painter)
    {
        if (isMeshStale)
        {
            (isMeshStale, meshPlace) = (false, UIRect.Rect);
            mesh ??= new();
            mesh.Clear();
            BuildMesh(mesh);
        }
        painter.DrawMesh(mesh, MainTexture, material, RenderTint);
    }

    internal void CallResized() => Running.Guard.Call(OnResized);

    internal override void Connect()
    {
        if (UIRect.Graphic is { } other && other != this) Running.Log.Warning($"{this} takes the place of {other}: one object shows one graphic.");
        UIRect.Graphic = this;
        SetVerticesDirty();
        Layout.MarkDirty(UIRect);
    }

    internal override void Disconnect()
    {
        if (UIRect.Graphic == this) UIRect.Graphic = null;
        Layout.MarkDirty(UIRect);
    }

    internal override void Retire()
    {
        base.Retire();
        mesh?.Dispose();
    }
}
