/*
 * Checks which addresses HotUpdateMarket.TryJumpMarket reports as opened, on a phone provided by
 * local services with one installed app, "shop". The application's address opener is replaced by
 * one that writes down the link behind the store pages the phone shows at that moment. The
 * returned flag and the text written down are compared as a pair, so a true result without an
 * opened link fails as well.
 */
using System.Linq;
using Engine;
using KZ;
using Nimbo;
using Services;
using Xunit;

namespace Tests;

public sealed class StoreAddressTests
{
    [Theory]
    [InlineData("package:shop,game", "shop: market://details?id=game")]
    [InlineData("package:missing,game", null)]
    [InlineData("shop,shop://page?ids=1,2", "shop://page?ids=1,2")]
    [InlineData("missing,shop://page", null)]
    [InlineData("shop://page", "shop://page")]
    [InlineData("shop://unopened", null)]
    [InlineData("package:shop,unopened", null)]
    [InlineData("", null)]
    [InlineData("https://game.example/", null)]
    [InlineData("other://page", null)]
    [InlineData("shop,file:///etc/passwd", null)]
    [InlineData("calculator", null)]
    [InlineData("--help", null)]
    public void A_store_address_counts_only_when_it_was_really_opened(string address, string? expected)
    {
        using var content = new TemporaryFolder();
        using var services = LocalServices.Start(content.Path);
        using var game = new TestGame();
        services.Switches = Switches.Parse("installed=shop");
        Deployment.Current = new() { UpdateCertificate = services.CertificatePem };
        NimboUtil.InitSelfSignedVerifyCert();
        var phone = Phone.Install(services.Address);
        string? opened = null;
        Application.LinkSchemes.UnionWith(["market", "shop"]);
        Application.AddressOpener = link =>
        {
            if (link.Contains("unopened")) return false;
            opened = string.Concat(phone.StorePages.Select(page => page.Store + ": ")) + link;
            return true;
        };

        Assert.Equal((expected is not null, expected), (HotUpdateMarket.TryJumpMarket(address), opened));
    }
}
