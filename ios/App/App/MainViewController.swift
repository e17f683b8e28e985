import Capacitor
import CoreLocation

/// Shows the app's page, with the plugin that is only the app's own.
class MainViewController: CAPBridgeViewController {

    override func capacitorDidLoad() {
        bridge?.registerPluginInstance(LocationAccuracyPlugin())
    }
}

/// Tells whether the user allows the exact place or only the area, which the geolocation plugin doesn't.
@objc(LocationAccuracyPlugin)
class LocationAccuracyPlugin: CAPInstancePlugin, CAPBridgedPlugin {

    let identifier = "LocationAccuracyPlugin"
    let jsName = "LocationAccuracy"
    let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "granted", returnType: CAPPluginReturnPromise)
    ]

    @objc func granted(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            let isReduced = CLLocationManager().accuracyAuthorization == .reducedAccuracy
            call.resolve(["accuracy": isReduced ? "reduced" : "full"])
        }
    }
}
