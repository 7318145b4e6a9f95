/*
 * Checks that Application.Locale follows the culture of the interface and not that of number and
 * date formats, when the host names no language.
 */
using System.Globalization;
using Engine.Running;
using Xunit;

namespace Engine.Tests.Hosting;

public sealed class LocaleTests
{
    [Fact]
    public void TheLanguageIsTheSystemsWhateverItsFormats()
    {
        using TestRun run = new();
        run.Host.Language = null;
        (CultureInfo language, CultureInfo formats) = (CultureInfo.CurrentUICulture, CultureInfo.CurrentCulture);
        (CultureInfo.CurrentUICulture, CultureInfo.CurrentCulture) = (new("es-ES"), new("ar-EG"));
        string locale = Application.Locale;
        (CultureInfo.CurrentUICulture, CultureInfo.CurrentCulture) = (language, formats);
        // The cultures are put back before this line, so a failed assertion can't leave them
        // changed.
        Assert.Equal("es-ES", locale);
    }
}
