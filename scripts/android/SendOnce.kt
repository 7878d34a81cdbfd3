package network

import android.content.Context
import com.facebook.react.modules.network.OkHttpClientFactory
import com.facebook.react.modules.network.OkHttpClientProvider
import okhttp3.Interceptor
import okhttp3.RequestBody
import okhttp3.Response
import okio.BufferedSink

/**
 * By itself, OkHttp repeats a request when the connection breaks, even if the server has already received it: an order
 * would be placed twice. It never repeats one whose body can be sent only once.
 */
fun sendBodiesOnce(context: Context) =
  OkHttpClientProvider.setOkHttpClientFactory(
    OkHttpClientFactory { OkHttpClientProvider.createClientBuilder(context).addInterceptor(WithOneShotBody).build() }
  )

private object WithOneShotBody : Interceptor {
  override fun intercept(chain: Interceptor.Chain): Response {
    val request = chain.request()
    val body = request.body ?: return chain.proceed(request)
    return chain.proceed(request.newBuilder().method(request.method, OneShotBody(body)).build())
  }
}

private class OneShotBody(private val body: RequestBody) : RequestBody() {
  override fun contentType() = body.contentType()

  override fun contentLength() = body.contentLength()

  override fun writeTo(sink: BufferedSink) = body.writeTo(sink)

  override fun isOneShot() = true
}
