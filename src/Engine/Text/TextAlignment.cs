namespace Engine.Text;

public enum HorizontalAlignment
{
    Left,
    Center,
    Right,
    /// <summary>At the side where the text's script begins its lines.</summary>
    Start,
}

public enum VerticalAlignment { Top, Middle, Bottom }
