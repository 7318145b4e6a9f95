using Engine.Animation;
using Xunit;

namespace Engine.Tests.Animation;

public class CurveTests
{
    [Fact]
    public void EveryEaseRunsFromStartToEndWithoutGaps()
    {
        foreach (Ease ease in Enum.GetValues<Ease>())
        {
            float last = ease.At(0);
            Assert.Equal((0f, 1f), (last, ease.At(1)));
            for (int i = 1; i <= 1000; i++)
            {
                float next = ease.At(i / 1000f);
                Assert.True(Math.Abs(next - last) < 0.05f, $"{ease} leaps at {i / 1000f}");
                last = next;
            }
        }
        Assert.Equal(0.75f, Ease.Default.At(0.5f));
        Assert.True(Ease.BackOut.At(0.6f) > 1 && Ease.BackIn.At(0.4f) < 0);
    }

    [Fact]
    public void ACurvePassesItsKeysAndNeverSwingsBeyondThem()
    {
        Curve curve = Curve.Through((0, 0), (1, 10), (2, 10), (4, 0));
        Assert.Equal([0, 0, 10, 10, 0, 0], new float[] { -1, 0, 1, 2, 4, 9 }.Select(curve.Evaluate));
        for (float time = 0; time <= 4; time += 0.01f) Assert.InRange(curve.Evaluate(time), 0, 10.0001f);
        Assert.Equal(0.3f, Curve.Through((0, 0), (1, 1)).Evaluate(0.3f), 5);
    }

    [Theory]
    [InlineData(1 / 30f)]
    [InlineData(1 / 240f)]
    public void DampingArrivesWithoutSwingingPastAtAnyFrameRate(float step)
    {
        float value = 0, velocity = 0, fastest = 0;
        for (float time = 0; time < 3; time += step)
        {
            float next = Damping.Smooth(value, 100, ref velocity, 0.3f, step, 80);
            fastest = Math.Max(fastest, (next - value) / step);
            Assert.InRange(next, value, 100);
            value = next;
        }
        Assert.InRange(fastest, 60, 81);
        Assert.Equal(100, value, 1);
    }
}
