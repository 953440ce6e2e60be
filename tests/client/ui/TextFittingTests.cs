using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

public sealed class TextFittingTests
{
    /// <summary>A text in a label of 100 x 60, the two limits, and the size that it gets.</summary>
    [Theory]
    [InlineData("never never never never never never", 25, 30, 24)]
    [InlineData("never never never never never never", 20, 30, 20)]
    [InlineData("never never never never never never", 30, 20, 20)]
    [InlineData("12345", 10, 40, 28)]
    [InlineData("1\r\n\r\n2", 10, 40, 28)]
    [InlineData("", 10, 40, 40)]
    public void The_font_shrinks_until_the_estimated_text_fits(string text, int least, int most, int size)
    {
        using var game = new TestGame();
        var fitter = new SceneObject().Add<UITextFontSizeFitter>();
        fitter.Resize();
        fitter.text = new SceneObject().Add<Label>();
        fitter.text.RectTransform.SizeDelta = new(100, 60);
        (fitter.text.Text, fitter.minFontSize, fitter.maxFontSize) = (text, least, most);
        fitter.Resize();
        Assert.Equal(size, fitter.text.FontSize);
    }
}
